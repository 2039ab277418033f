// Loads a data file that isn't part of the program.

declare global {
  /** A data file's script leaves the file here, written as base64. */
  var dataFile: string | undefined;
}

/** Loads the file as a script, because a page that was opened from a file may not use fetch. Fails after `patienceMs`. */
export function loadDataFile(address: string, patienceMs: number): Promise<string> {
  return new Promise((resolve, reject) => {
    const script = document.createElement("script");
    const stop = () => {
      clearTimeout(timer);
      script.remove();
      globalThis.dataFile = undefined;
    };
    const fail = () => {
      stop();
      reject(new Error(`no data at "${address}"`));
    };
    const timer = setTimeout(fail, patienceMs);
    script.onload = () => {
      const { dataFile } = globalThis;
      stop();
      if (dataFile) resolve(dataFile);
      else fail();
    };
    script.onerror = fail;
    script.src = address;
    document.head.append(script);
  });
}
