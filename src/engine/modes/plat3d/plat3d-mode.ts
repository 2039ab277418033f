// The 3D platformer's entry in the table of modes.
import { defineMode } from "../../contracts/mode";
import { PLAT3D_HOST, Plat3dGame } from "./plat3d-game";

export const mode = defineMode({
  type: "plat3d",
  host: PLAT3D_HOST,
  sounds: "same-name",
  build: (component, host) => new Plat3dGame(component, host),
});
