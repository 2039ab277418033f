export function startCloud(options?: {
  port?: number;
  folder?: string;
}): Promise<{ address: string; close(): Promise<void> }>;
