/** The window or app around the client. */
export declare const host: {
  readonly innerWidth: number;
  readonly innerHeight: number;
  readonly isMobile: boolean;
  readonly os: string;
  readonly userAgent: string;
  pinCanvas(): void;
  copyText(text: string): boolean;
  call(name: string, text: string): void;
  listen(name: string, fn: (text: string) => void): void;
};
/** The engine's warning channel. */
export function warn(text: string) {
  console.warn(text);
}
