declare global {
  /**
   * What is asked and answered by opcode, as a function: `9902: (asked: { id: number }) => { claimed: number[] }`.
   * A push answers without being asked. Each store declares its own opcodes beside itself.
   */
  // eslint-disable-next-line no-unused-vars
  interface Protocol {}
}

export type Opcode = keyof Protocol;
export type Asked<Code extends Opcode> = Protocol[Code] extends (asked: infer Body) => unknown ? Body : unknown;
export type Answered<Code extends Opcode> = Protocol[Code] extends (...asked: any[]) => infer Body ? Body : unknown;
