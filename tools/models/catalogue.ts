// Every model by its key, with the recipe that builds it.
import { buildPirate } from "./crew/pirate";
import { PIRATES } from "./crew/pirates";
import type { Modeller } from "./kit/modeller";
import { buildPalm, buildPlant, PALMS } from "./scenery/plants";
import { buildArch, buildFormation, FORMATIONS } from "./scenery/rocks";
import { buildTower } from "./scenery/tower";
import { FLEET } from "./ships/fleet";
import { buildShip } from "./ships/ship";
import { buildWreck } from "./ships/wreck";
import { buildFish } from "./things/fish";
import { buildGun, GUNS } from "./things/guns";
import { buildHole, buildPaddle, buildScimitar, buildShovel, buildSword } from "./things/tools";
import { buildBottle, buildCannonBall, buildChest, buildLargeBottle } from "./things/treasure";

/** Models of one family are shown together on a contact sheet. */
export const FAMILIES: Record<string, Record<string, () => Modeller>> = {
  ships: {
    ship_light: () => buildShip(FLEET.shipLight),
    ship_dark: () => buildShip(FLEET.shipDark),
    boat_small: () => buildShip(FLEET.boatSmall),
    boat_large: () => buildShip(FLEET.boatLarge),
    ship_wreck: buildWreck,
  },
  scenery: {
    formation_rock: () => buildFormation(FORMATIONS.rock),
    formation_stone: () => buildFormation(FORMATIONS.stone),
    formationLarge_rock: buildArch,
    formationLarge_stone: () => buildFormation(FORMATIONS.largeStone),
    palm_detailed_long: () => buildPalm(PALMS.detailedLong),
    palm_detailed_short: () => buildPalm(PALMS.detailedShort),
    palm_long: () => buildPalm(PALMS.long),
    palm_short: () => buildPalm(PALMS.short),
    plant: buildPlant,
    tower: buildTower,
  },
  crew: {
    pirate_captain: () => buildPirate(PIRATES.captain),
    pirate_crew: () => buildPirate(PIRATES.sailor),
    pirate_officer: () => buildPirate(PIRATES.officer),
  },
  things: {
    chest: buildChest,
    bottleLarge: buildLargeBottle,
    bottle: buildBottle,
    hole: buildHole,
    FlocksFish: buildFish,
  },
  arms: {
    cannon: () => buildGun(GUNS.shipGun),
    cannonLarge: () => buildGun(GUNS.greatGun),
    cannonMobile: () => buildGun(GUNS.fieldGun),
    cannonBall: buildCannonBall,
    sword: buildSword,
    sword_scimitar: buildScimitar,
    shovel: buildShovel,
    paddle: buildPaddle,
  },
};
