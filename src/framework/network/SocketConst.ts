/** Numbers of the frame between client and game server, and of what happens to the connection. */
export const SocketConst = {
  /** Length of a frame's head. */
  MIN_LEN: 15,
  NORMAL: 1,
  FLATER: 5,
  XXTE: 6,
  SOCKET_CONNECT: 7,
  SOCKET_RECONNECT: 8,
  SOCKET_START_RECONNECT: 9,
  SOCKET_CLOSE: 10,
  SOCKET_DATA: 11,
  SOCKET_ERROR: 12,
  SOCKET_DEBUG_INFO: 13,
} as const;
