/** Colours of what the texts of the war leave open. */
export const quiet = '#E3D7BB';
export const white = '#E4E4E4';
export const red = '#F33737';

/** A legion's name after that of its server. */
export const nameOf = (server: string | undefined, name: string): string => (server ? `${server}.${name}` : name);
