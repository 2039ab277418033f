// Makes walls and ground less colourful, so that figures stand out before them. Players can make the scene greyer and
// darker still.
import { type Material, Mesh, type Object3D } from "three";

/** The tone that the player has chosen, for all patched materials at once. Other levels share these materials, so
 * reset it at the end of a match. While `calm` is 0, materials look as everywhere else. */
export const toneUniform = { value: 0 };
export const calmUniform = { value: 0 };

const TONE = /* glsl */ `
  #include <dithering_fragment>
  vec3 toneGrey = vec3(dot(gl_FragColor.rgb, vec3(0.299, 0.587, 0.114)));
  // Colours become a little weaker. Pale walls and ground become darker, since they would be as bright as the figures.
  gl_FragColor.rgb = mix(gl_FragColor.rgb, toneGrey, uCalm * 0.08);
  gl_FragColor.rgb *= 1.0 - uCalm * 0.12 * smoothstep(0.45, 0.95, toneGrey.r);
  gl_FragColor.rgb = mix(gl_FragColor.rgb, toneGrey, uTone * 0.85) * (1.0 - uTone * 0.32);
`;

const patched = new WeakSet<Material>();

/** Patches every material of an object, so that the tone changes it. */
export function patchSceneTone(object: Object3D): void {
  object.traverse((part) => {
    if (part instanceof Mesh) for (const material of [part.material as Material].flat()) patch(material);
  });
}

function patch(material: Material): void {
  if (patched.has(material)) return;
  patched.add(material);
  const before = material.onBeforeCompile;
  // Materials that were already patched in another way need a program of their own.
  const key = `${material.customProgramCacheKey()}:rfTone`;
  material.onBeforeCompile = function (shader, renderer) {
    before.call(this, shader, renderer);
    shader.uniforms.uTone = toneUniform;
    shader.uniforms.uCalm = calmUniform;
    shader.fragmentShader = shader.fragmentShader
      .replace("#include <common>", "#include <common>\nuniform float uTone, uCalm;")
      .replace("#include <dithering_fragment>", TONE);
  };
  material.customProgramCacheKey = () => key;
  material.needsUpdate = true;
}
