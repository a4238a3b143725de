/** A legion's name after that of its server. */
export const nameOf = (server: string | undefined, name: string): string => (server ? `${server}.${name}` : name);
