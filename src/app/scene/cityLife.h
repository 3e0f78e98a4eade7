// What moves in the city: people on the streets, a boat, mills, smoke, the shadows of
// clouds, birds.
#pragma once

#include <vector>

#include "engine/pictures/sprite.h"

class cityLife : public Node {
 public:
  // People walk among `objects`, and are hidden by those that are nearer to the viewer.
  explicit cityLife(Node& objects);
  const char* kind() const override { return "cityLife"; }
  void setPeopleShown(bool areShown);
  // Sends the boat from the river to the sea, or brings it back.
  void setBoatAway(bool isAway);
  void setBirdsShown(bool areShown) { birds_->setVisible(areShown); }

 private:
  struct Walker {
    Ref<Node> node;
    Ref<SpriteFrame> steps[2];
    const std::vector<Point>* street;
    std::size_t next = 1;
    int way = 1;  // 1 along the street, -1 back
    double speed = 0;
    double walked = 0;
  };
  void addPeople(Node& objects);
  void addBoat(Node& objects);
  void addSails(Node& objects, Point mill);
  void addSmoke(Point chimney);
  void addClouds();
  void addBirds();
  void move(double seconds);
  static void walk(Walker& walker, double seconds);

  std::vector<std::vector<Point>> streets_, river_;
  std::vector<Walker> walkers_;
  std::vector<Ref<Node>> clouds_;
  Ref<Node> birds_, boat_;
  bool isBoatAway_ = false;
};
