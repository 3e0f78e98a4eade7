// Values and points between others, and noise that changes smoothly over the plane.
#pragma once

#include "engine/base/geometry.h"

// A value from a to b as t goes from 0 to 1: evenly, or gently at both ends.
double Linear_Interpolate(double a, double b, double t);
double Cosine_Interpolate(double a, double b, double x);
// A value from y1 to y2, on a way that comes from y0 and goes on to y3.
double CubicInterpolate(double y0, double y1, double y2, double y3, double mu);

Point VornDLinearInterpolate(Point p1, Point p2, double t);
// The point's x moves evenly, its y along a cosine.
Point VornDCalcCosine(Point p1, Point p2, double t);
Point VornDCubicInterpolate(Point p1, Point p2, Point p3, Point p4, double t);
Point VornDCalcQuadBezier(Point p1, Point p2, Point p3, double t);

// A number for each point of a grid, above -1 and up to 1, always the same.
double Noise(long long x, long long y);
double SmoothedNoise(long long x, long long y);
double InterpolatedNoise(double x, double y);
// Each octave is twice as fine as the one before, and as strong as `persistence` says.
double PerlinNoise(double x, double y, double persistence, int Number_Of_Octaves);
