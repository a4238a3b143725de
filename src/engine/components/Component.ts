import { Container } from '../display/Container.ts';
import { firstEntry, naturalHeight, naturalWidth, own } from '../display/own.ts';
import { byEdges } from '../layout/sizes.ts';
import { Skin } from '../skins/Skin.ts';
import { findSkin } from '../skins/theme.ts';

/** Shows itself with a skin, whose parts are its fields. */
export class Component extends Container {
  #skinName: string | undefined;
  #skin: Skin | undefined;
  #skinState = 'up';

  constructor() {
    super();
    this[own].arranger = byEdges;
    this.touchEnabled = true;
    this.hollow = true;
  }

  /**
   * A skin's name, or markup that begins with "<". Its parts are fields when the setter returns.
   * Another skin brings other parts; children added by code stay.
   */
  get skinName(): string | undefined {
    return this.#skinName;
  }

  set skinName(value: string | undefined) {
    // a skin that was missing may be there by now
    if (value === this.#skinName && (this.#skin || !value)) return;
    this.#skinName = value;
    this.#removeSkin();
    const found = value ? findSkin(value) : undefined;
    if (found) this.#wear(new Skin(this, found));
    this[own].markSize();
  }

  /** Which of the skin's states holds. */
  get skinState(): string {
    return this.#skinState;
  }

  set skinState(value: string) {
    this.#skinState = value;
    if (this.#skin) this.#skin.state = value;
  }

  /** Whether the skin has a look of its own for a state. */
  hasLook(state: string): boolean {
    return this.#skin?.shows(state) ?? false;
  }

  /** Overridable: called for each part of a skin. */
  protected partAdded(_id: string, _part: unknown): void {}

  /** Overridable: once, at the first stage entry, when the inner ones are ready. */
  protected childrenCreated(): void {}

  protected override enteredStage() {
    super.enteredStage();
    this.#skin?.renew();
  }

  protected override leftStage() {
    super.leftStage();
    this.#skin?.rest();
  }

  override [firstEntry]() {
    this.#skin?.renew();
    this.childrenCreated();
  }

  override [naturalWidth]() {
    const width = this.#skin?.width;
    return typeof width === 'number' ? width : super[naturalWidth]();
  }

  override [naturalHeight](width: number) {
    const height = this.#skin?.height;
    return typeof height === 'number' ? height : super[naturalHeight](width);
  }

  /** The parts lie below whatever code has added. */
  #wear(skin: Skin) {
    this.#skin = skin;
    const record = this[own];
    if (typeof skin.width === 'string') record.width ??= skin.width;
    if (typeof skin.height === 'string') record.height ??= skin.height;
    skin.objects.forEach((object, i) => this.addChildAt(object, i));
    for (const [id, part] of skin.parts) (this as Record<string, unknown>)[id] = part;
    for (const [id, part] of skin.parts) this.partAdded(id, part);
  }

  #removeSkin() {
    const skin = this.#skin;
    if (!skin) return;
    this.#skin = undefined;
    skin.stop();
    for (const object of skin.objects) this.removeChild(object);
    const fields = this as Record<string, unknown>;
    for (const [id, part] of skin.parts) if (fields[id] === part) fields[id] = undefined;
  }
}
