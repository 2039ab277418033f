/** Waits so many milliseconds for an answer that came earlier: a machine's move would come out of nowhere. */
export async function noSooner<T>(answer: Promise<T>, least = 500): Promise<T> {
  const [given] = await Promise.all([answer, new Promise((resolve) => setTimeout(resolve, least))]);
  return given;
}
