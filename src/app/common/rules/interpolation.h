// Interpolation of values and points, and smooth noise in the plane.
#pragma once

#include "engine/base/geometry.h"

// Interpolate from a to b as the last argument goes from 0 to 1: linearly, or eased at both ends.
double Linear_Interpolate(double a, double b, double t);
double Cosine_Interpolate(double a, double b, double x);
// Interpolates from y1 to y2, on a curve that comes from y0 and continues to y3.
double CubicInterpolate(double y0, double y1, double y2, double y3, double mu);

Point VornDLinearInterpolate(Point p1, Point p2, double t);
// Interpolates x linearly and y along a cosine.
Point VornDCalcCosine(Point p1, Point p2, double t);
Point VornDCubicInterpolate(Point p1, Point p2, Point p3, Point p4, double t);
Point VornDCalcQuadBezier(Point p1, Point p2, Point p3, double t);

// A pseudo-random number above -1 and up to 1 for a grid point, always the same for the same point.
double Noise(long long x, long long y);
double SmoothedNoise(long long x, long long y);
double InterpolatedNoise(double x, double y);
// Adds up octaves of noise, each with twice the frequency of the one before and `persistence` times
// its strength.
double PerlinNoise(double x, double y, double persistence, int Number_Of_Octaves);
