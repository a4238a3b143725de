import { EngineObject } from '../engine/Dispatcher.ts';

/** Base of the framework's services, which serve every role. */
export class BaseClass extends EngineObject {
  static readonly keep = true;
}
