/** Holds an answer back for at least `least` milliseconds, since nobody could follow a machine that moves at once. */
export async function noSooner<T>(answer: Promise<T>, least = 500): Promise<T> {
  const [given] = await Promise.all([answer, new Promise((resolve) => setTimeout(resolve, least))]);
  return given;
}
