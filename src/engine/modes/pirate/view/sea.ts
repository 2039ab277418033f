// The water, whose facets have one colour each. Its waves belong to places on the sea, so they pass the ship in
// whatever direction it sails.
import {
  BufferGeometry,
  type Color,
  Float32BufferAttribute,
  Mesh,
  MeshStandardMaterial,
  Vector2,
} from "three";
import { SUN_SIDE } from "./evening-sky";

const COLUMNS = 100;
const ROWS = 140;
const CELL_X = 1.6;
const CELL_Z = 11 / 7;
const LEFT = -80;
const FAR = -170;

/** Random numbers move the grid's points and shade its facets. They depend on the cell's place on the whole sea. */
const SEA_VERTEX = /* glsl */ `
uniform vec2 seaCell;
uniform vec2 seaCorner;
uniform vec2 seaOrigin;
uniform float seaTime;
uniform vec3 seaDeep;
uniform vec3 seaLight;
uniform float seaDusk;
flat varying vec3 vSea;

float seaChance(ivec2 cell, int salt) {
  uint h = uint(cell.x) * 374761393u + uint(cell.y) * 668265263u + uint(salt) * 974634777u;
  h = (h ^ (h >> 13u)) * 1274126177u;
  h = (h ^ (h >> 16u)) * 2246822519u;
  return float((h ^ (h >> 15u)) & 65535u) / 65535.0 - 0.5;
}

/** In the evening, facets mirror the sky far away and below the sun. Round the ship they would look like holes in the
 * water, or like the fire behind a cannon ball. */
vec3 seaInEvening(vec2 fromEye, float shade, float chance) {
  float away = length(fromEye);
  float besideSun = smoothstep(0.04, 0.2, abs(fromEye.x / away - (${SUN_SIDE.toFixed(3)})));
  float mirrored = 0.55 * smoothstep(25.0, 90.0, away) + 0.32 * (1.0 - besideSun) * smoothstep(22.0, 50.0, away);
  float glint = smoothstep(32.0, 52.0, away) * smoothstep(0.0, 0.15, shade + 0.7 * chance - 1.22 + mirrored);
  return mix(seaDeep + shade * vec3(0.07, 0.05, 0.13), seaLight, 0.85 * glint);
}

vec3 seaPoint(vec2 grid) {
  ivec2 cell = ivec2(seaCell) + ivec2(grid);
  vec2 size = vec2(${CELL_X}, ${CELL_Z.toFixed(6)});
  vec2 inGrid = (grid + 0.54 * vec2(seaChance(cell, 1), seaChance(cell, 2))) * size;
  vec2 place = seaOrigin + inGrid;
  float height = 0.18 * sin(0.35 * place.x + 0.2 * place.y + 0.7 * seaTime)
    + 0.12 * sin(0.6 * place.y - 0.15 * place.x - 0.5 * seaTime);
  float shade = clamp(2.0 * height + 0.45 + 0.32 * seaChance(cell, 3), 0.0, 1.0);
  vec3 point = vec3(seaCorner.x + inGrid.x, height, seaCorner.y + inGrid.y);
  vec3 evening = seaInEvening(point.xz - cameraPosition.xz, shade, seaChance(cell, 4));
  vSea = mix(mix(seaDeep, seaLight, shade), evening, seaDusk);
  return point;
}
`;

export class Sea {
  readonly mesh: Mesh<BufferGeometry, MeshStandardMaterial>;
  /** Colours of the waves' troughs and crests. */
  private readonly uniforms: {
    seaCell: { value: Vector2 };
    seaCorner: { value: Vector2 };
    seaOrigin: { value: Vector2 };
    seaTime: { value: number };
    seaDeep: { value: Color };
    seaLight: { value: Color };
    seaDusk: { value: number };
  };

  constructor(deep: Color, light: Color) {
    this.uniforms = {
      seaCell: { value: new Vector2() },
      seaCorner: { value: new Vector2() },
      seaOrigin: { value: new Vector2() },
      seaTime: { value: 0 },
      seaDeep: { value: deep },
      seaLight: { value: light },
      seaDusk: { value: 0 },
    };
    const material = new MeshStandardMaterial({ flatShading: true, roughness: 0.35, metalness: 0.1 });
    material.onBeforeCompile = (shader) => {
      Object.assign(shader.uniforms, this.uniforms);
      shader.vertexShader = shader.vertexShader
        .replace("#include <common>", `#include <common>\n${SEA_VERTEX}`)
        .replace("#include <beginnormal_vertex>", "vec3 objectNormal = vec3(0.0, 1.0, 0.0);")
        .replace("#include <begin_vertex>", "vec3 transformed = seaPoint(position.xz);")
        // Haze counts the true distance here, or the water's side edges would show in wide windows.
        .replace("#include <fog_vertex>", "vFogDepth = length(mvPosition.xyz);");
      shader.fragmentShader = shader.fragmentShader
        .replace("#include <common>", "#include <common>\nflat varying vec3 vSea;")
        .replace("#include <color_fragment>", "diffuseColor.rgb = vSea;");
    };
    this.mesh = new Mesh(seaGrid(), material);
    this.mesh.receiveShadow = true;
    this.mesh.frustumCulled = false;
  }

  /** Call it in every frame. (offsetX, offsetZ) is how far the water has moved in all; `time` makes the waves roll.
   * `dusk` is 0 by day and 1 in the evening. */
  update(offsetX: number, offsetZ: number, time: number, dusk: number): void {
    const { seaCell, seaCorner, seaOrigin, seaTime, seaDusk } = this.uniforms;
    seaDusk.value = dusk;
    seaTime.value = time;
    // The grid's diagonals alternate, so the grid follows the water in steps of two cells.
    seaCell.value.x = 2 * Math.floor((LEFT - offsetX) / CELL_X / 2);
    seaCell.value.y = 2 * Math.floor((FAR - offsetZ) / CELL_Z / 2);
    seaOrigin.value.set(seaCell.value.x * CELL_X, seaCell.value.y * CELL_Z);
    seaCorner.value.set(seaOrigin.value.x + offsetX, seaOrigin.value.y + offsetZ);
  }

  dispose(): void {
    this.mesh.geometry.dispose();
    this.mesh.material.dispose();
  }
}

/** The points store their column and row. A facet takes the colour of its last corner, which belongs to no other
 * facet. */
function seaGrid(): BufferGeometry {
  const points: number[] = [];
  for (let row = 0; row <= ROWS; row++)
    for (let column = 0; column <= COLUMNS; column++) points.push(column, 0, row);
  const corners: number[] = [];
  for (let row = 0; row < ROWS; row++) {
    for (let column = 0; column < COLUMNS; column++) {
      const a = row * (COLUMNS + 1) + column;
      const [b, c, d] = [a + 1, a + COLUMNS + 1, a + COLUMNS + 2];
      if ((row + column) % 2 === 1) corners.push(c, d, a, a, d, b);
      else corners.push(b, a, c, c, d, b);
    }
  }
  const grid = new BufferGeometry();
  grid.setAttribute("position", new Float32BufferAttribute(points, 3));
  grid.setIndex(corners);
  return grid;
}
