export function readJsonFile(file: string | URL): unknown;
