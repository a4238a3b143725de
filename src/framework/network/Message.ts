/** What stands before the body of a frame. */
export interface MessageHead {
  /** The opcode. */
  protoType: number;
  len: number;
  pid: number;
  /** How the body is written: 1 plain, 5 zlib, 6 enciphered. */
  ver: number;
  /** 200: it went well. Anything else is a refusal. */
  state: number;
}

/** A reply or a push of the game server. */
export interface Message<T = any> {
  head: MessageHead;
  body: T;
}

export interface OutgoingMessage {
  protoType: number;
  body?: unknown;
  ver?: number;
}
