// Colour temperature and tint as factors on the three kinds of cone of the eye.

/** Both from -100 to 100. The factors multiply a colour in LMS space, with daylight as white. */
export function whiteBalance(temperature: number, tint: number): [number, number, number] {
  const warmth = temperature / 65;
  const x = 0.31271 - warmth * (warmth < 0 ? 0.1 : 0.05);
  const y = 2.87 * x - 3 * x * x - 0.27509507 + (tint / 65) * 0.05;
  const X = x / y;
  const Z = (1 - x - y) / y;
  const L = 0.7328 * X + 0.4296 - 0.1624 * Z;
  const M = -0.7036 * X + 1.6975 + 0.0061 * Z;
  const S = 0.003 * X + 0.0136 + 0.9834 * Z;
  return [0.949237 / L, 1.03542 / M, 1.08728 / S];
}
