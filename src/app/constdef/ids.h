// Types for ids, which tell what a number in a header refers to.
#pragma once

#include "engine/base/id.h"

// Anything that has a name and a picture, or can be counted and paid with. All of these share one
// range of numbers.
using ThingId = IdOf<struct ThingKind>;
using ItemId = IdOf<struct ItemKind, ThingId>;
using ResourceId = IdOf<struct ResourceKind, ThingId>;
using ArmyId = IdOf<struct ArmyKind, ThingId>;          // a kind of soldier or trap
using BuildingId = IdOf<struct BuildingKind, ThingId>;  // a kind of building, a BUILDID
using GemId = IdOf<struct GemKind, ThingId>;            // a war gem of a certain level

// ---- the player's
using DynamicId = IdOf<struct DynamicKind>;  // an individual item that is timed separately
// Tells the player's buildings of the same kind apart: 0 is the first; nothing means any of them.
using PlotId = IdOf<struct PlotKind>;
using OwnBuildingId = IdOf<struct OwnBuildingKind>;  // an individual building of the second edition
using TechnologyId = IdOf<struct TechnologyKind>;
using EquipId = IdOf<struct EquipKind>;
using DressId = IdOf<struct DressKind>;  // a dress, or the skin of a dress
using BuffId = IdOf<struct BuffKind>;
using SkillId = IdOf<struct SkillKind>;
using HeroId = IdOf<struct HeroKind>;
using PetId = IdOf<struct PetKind>;
using CompanionId = IdOf<struct CompanionKind>;

// ---- what is offered
using ShopItemId = IdOf<struct ShopItemKind>;
using PackId = IdOf<struct PackKind>;  // a pack that the store sells for money or spar
using ActivityId = IdOf<struct ActivityKind>;
using TaskId = IdOf<struct TaskKind>;        // a kind of task
using OwnTaskId = IdOf<struct OwnTaskKind>;  // an individual task that the player has
using JokeId = IdOf<struct JokeKind>;

// ---- others, and the map
using PlayerId = IdOf<struct PlayerKind>;
using AllianceId = IdOf<struct AllianceKind>;
using KingdomId = IdOf<struct KingdomKind>;
using ScienceId = IdOf<struct ScienceKind>;  // a technology of an alliance
using MarchId = IdOf<struct MarchKind>;      // a rally has the id of its leader's march
using ObjId = IdOf<struct ObjKind>;          // a kind of monster, boss or field
using SiteId = IdOf<struct SiteKind>;        // a kind of building on the map
using PlacedId = IdOf<struct PlacedKind>;    // an individual building on the map
using MailId = IdOf<struct MailKind>;
