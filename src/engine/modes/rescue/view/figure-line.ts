// A line, one game pixel wide, round a figure. Four copies of one colour stand behind the figure, each shifted by a
// pixel to another side. So the line is closed, however small the figure is.
import {
  type BufferGeometry,
  type ColorRepresentation,
  InstancedBufferAttribute,
  InstancedBufferGeometry,
  Mesh,
  MeshBasicMaterial,
  type MeshLambertMaterial,
  SkinnedMesh,
  Vector2,
  type WebGLRenderer,
} from "three";
import { LINE_COLOUR } from "../../../kit/figures/char-skin";

/** How far behind the figure its copies stand, in blocks. So the body hides the line of an arm that is before it. */
const BEHIND = "0.5";
const SIDES = new InstancedBufferAttribute(new Float32Array([1, 0, -1, 0, 0, 1, 0, -1]), 2);

/** The size of a game pixel, where the whole picture is 2 wide and 2 high. */
const pixel = { value: new Vector2() };
const size = new Vector2();

/** Made once for each body, and kept for as long as the page is open. */
const copies = new WeakMap<BufferGeometry, InstancedBufferGeometry>();

function copiesOf(body: BufferGeometry): InstancedBufferGeometry {
  let geometry = copies.get(body);
  if (!geometry) {
    geometry = new InstancedBufferGeometry();
    geometry.setIndex(body.index);
    for (const [name, attribute] of Object.entries(body.attributes)) geometry.setAttribute(name, attribute);
    geometry.setAttribute("side", SIDES);
    geometry.instanceCount = SIDES.count;
    copies.set(body, geometry);
  }
  return geometry;
}

function measurePixel(renderer: WebGLRenderer): void {
  const { width, height } = renderer.getRenderTarget() ?? renderer.getDrawingBufferSize(size);
  pixel.value.set(2 / width, 2 / height);
}

/** Draws the line round a part of a figure. Whoever calls it disposes of the line's material. */
export function drawLine(
  part: Mesh<BufferGeometry, MeshLambertMaterial>,
  color: ColorRepresentation = LINE_COLOUR,
): Mesh<BufferGeometry, MeshBasicMaterial> {
  const { alphaTest, map, side } = part.material;
  const material = new MeshBasicMaterial({ alphaTest, color, map, side });
  material.onBeforeCompile = (shader) => {
    shader.uniforms.pixel = pixel;
    shader.vertexShader = `attribute vec2 side;\nuniform vec2 pixel;\n${shader.vertexShader}`.replace(
      "#include <project_vertex>",
      `#include <project_vertex>
      vec4 behind = projectionMatrix * (mvPosition - vec4(0.0, 0.0, ${BEHIND}, 0.0));
      gl_Position.z = behind.z / behind.w * gl_Position.w;
      gl_Position.xy += side * pixel * gl_Position.w;`,
    );
    shader.fragmentShader = shader.fragmentShader.replace(
      "#include <alphatest_fragment>",
      "#include <alphatest_fragment>\ndiffuseColor.rgb = diffuse;",
    );
  };
  const geometry = copiesOf(part.geometry);
  let line: Mesh<BufferGeometry, MeshBasicMaterial>;
  if (part instanceof SkinnedMesh) {
    const skinned = new SkinnedMesh(geometry, material);
    skinned.bind(part.skeleton, part.bindMatrix);
    skinned.boundingSphere = part.boundingSphere;
    line = skinned;
  } else line = new Mesh(geometry, material);
  line.onBeforeRender = measurePixel;
  part.parent!.add(line);
  return line;
}
