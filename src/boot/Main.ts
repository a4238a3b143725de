import { Container } from '../engine/Container.ts';

/** The first object of the client: from the host's page to the login screen. */
export class Main extends Container {
  async restart(_loginAnew = false): Promise<void> {}
}
