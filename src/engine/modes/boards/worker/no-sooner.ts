/** Keeps an answer back until this many milliseconds have passed: a machine's move at once would come out of nowhere. */
export async function noSooner<T>(answer: Promise<T>, least = 500): Promise<T> {
  const [given] = await Promise.all([answer, new Promise((resolve) => setTimeout(resolve, least))]);
  return given;
}
