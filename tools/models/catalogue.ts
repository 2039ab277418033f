// Every model by its key, with the recipe that builds it.
import { buildFigure } from "./crew/figure";
import { PIRATES } from "./crew/pirates";
import type { Modeller } from "./kit/modeller";
import { buildPalm, PALMS } from "./scenery/palms";
import { buildArch, buildFormation, FORMATIONS } from "./scenery/rocks";
import { buildTower } from "./scenery/tower";
import { FLEET } from "./ships/fleet";
import { buildShip } from "./ships/ship";
import { buildWreck } from "./ships/wreck";
import { buildCannonBall, buildChest, buildLargeBottle } from "./things/treasure";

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
    tower: buildTower,
  },
  crew: {
    pirate_captain: () => buildFigure(PIRATES.captain),
    pirate_crew: () => buildFigure(PIRATES.sailor),
    pirate_officer: () => buildFigure(PIRATES.officer),
  },
  things: {
    chest: buildChest,
    bottleLarge: buildLargeBottle,
    cannonBall: buildCannonBall,
  },
};
