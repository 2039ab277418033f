// Made-up touches, for tests.

type TouchType = "down" | "move" | "up";

/** Gives a function that tells the listeners, which are kept by the type of event, of one finger 400 pixels below the top. */
export function toucher(listeners: ReadonlyMap<string, (event: Event) => void>) {
  return (type: TouchType, pointerId: number, clientX: number, timeStamp: number) => {
    const about = { pointerId, clientX, clientY: 400, button: 0, pointerType: "touch" };
    listeners.get(`pointer${type}`)!({ ...about, type: `pointer${type}`, timeStamp } as unknown as Event);
  };
}
