/**
 * Gives TypeScript the types of what the plain JavaScript in `setup.mjs` exports.
 */
export function run(command: string, args: string[], options?: object): void;
export function fail(text: string): never;
export function installPackages(): void;
export function anyBrowser(): Promise<{ executablePath?: string; channel?: string }>;
