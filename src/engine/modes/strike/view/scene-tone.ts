// Calms walls and ground, so that the figures before them stand out, and greys and darkens them as far as the player
// likes.
import { type Material, Mesh, type Object3D } from "three";

/** Of every patched material: one write changes them all. The materials are shared with other levels, so whoever sets
 * them takes them back: `value` is the player's tone, and without `calm` all is as elsewhere. */
export const toneUniform = { value: 0 };
export const calmUniform = { value: 0 };

const TONE = /* glsl */ `
  #include <dithering_fragment>
  vec3 toneGrey = vec3(dot(gl_FragColor.rgb, vec3(0.299, 0.587, 0.114)));
  // Less colour, joints no darker than shadows, and all a little darker: pale walls would be as light as the figures.
  gl_FragColor.rgb = mix(gl_FragColor.rgb, toneGrey, uCalm * 0.3) + uCalm * 0.17 * max(0.0, 0.4 - toneGrey.r);
  gl_FragColor.rgb *= 1.0 - uCalm * mix(0.04, 0.2, smoothstep(0.45, 0.95, toneGrey.r));
  gl_FragColor.rgb = mix(gl_FragColor.rgb, toneGrey, uTone * 0.85) * (1.0 - uTone * 0.32);
`;

const patched = new WeakSet<Material>();

/** Lets the tone colour every material below the object. */
export function patchSceneTone(object: Object3D): void {
  object.traverse((part) => {
    if (part instanceof Mesh) for (const material of [part.material as Material].flat()) patch(material);
  });
}

function patch(material: Material): void {
  if (patched.has(material)) return;
  patched.add(material);
  const before = material.onBeforeCompile;
  // Materials that were patched differently before must not share a program now.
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
