// Whether the page runs inside the native app, whose bridge puts itself on the window before the page's scripts.

interface BridgedWindow {
  androidBridge?: unknown;
  webkit?: { messageHandlers?: { bridge?: unknown } };
}

export function inNativeApp(): boolean {
  const { androidBridge, webkit } = globalThis as BridgedWindow;
  return Boolean(androidBridge ?? webkit?.messageHandlers?.bridge);
}
