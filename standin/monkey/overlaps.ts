import { Bar } from '../../src/engine/components/Bar.ts';
import { PushButton } from '../../src/engine/components/PushButton.ts';
import { Rect } from '../../src/engine/components/Rect.ts';
import type { DisplayObject } from '../../src/engine/display/DisplayObject.ts';
import type { Point } from '../../src/engine/display/space.ts';
import { stage } from '../../src/engine/display/Stage.ts';
import { TextureView } from '../../src/engine/display/TextureView.ts';
import { nameOf, objectOver } from '../../src/engine/testing.ts';
import { BaseUiView } from '../../src/framework/views/BaseUiView.ts';
import { isBrought, offered } from './everyWindow.ts';
import { type Box, boxOf, common, drawn, hides, holds, type Leaf, readPicture, type Text, textOf } from './screen.ts';

/** Something that a player can't read or tap. */
export interface Fault {
  what: string;
  object: DisplayObject;
  /** Who is in its way. */
  other?: DisplayObject;
  box: Box;
}

/** Smaller letters can't be read on a phone. */
const SMALLEST = 17;
/** What sizes lose by rounding. */
const ROUNDING = 0.1;
/** Distance by which letters may touch, or leave their place. */
const CLOSE = 3;
const HIDDEN = 0.5;
/** A text with more hidden letters lies under another window, or waits for its turn. */
const MOST_HIDDEN = 0.7;
/** What hides less is no plate, no cover and no shade. */
const FAINT = 0.3;
/** A shade may leave out the notch of a tall phone. */
const NEARLY = 0.9;
/** Buttons are tried at so many points in each direction. */
const PARTS = 5;

const wide = ({ left, right }: Box) => right - left;
const high = ({ top, bottom }: Box) => bottom - top;
const middleOf = ({ left, top, right, bottom }: Box): Point => ({ x: (left + right) / 2, y: (top + bottom) / 2 });

function viewOf(object: DisplayObject): BaseUiView | undefined {
  for (let at: DisplayObject | undefined = object; at; at = at.parent) if (at instanceof BaseUiView) return at;
  return undefined;
}

/** What lies below the last thing that dims or hides the whole stage, as behind a pop-up, is out of play. */
function inPlay(all: Leaf[]): Leaf[] {
  const whole = boxOf(stage);
  const isShade = (leaf: Leaf) => {
    const seen = common(leaf.box, leaf.room);
    return wide(seen) > NEARLY * wide(whole) && high(seen) > NEARLY * high(whole) && hides(leaf, middleOf(whole)) > FAINT;
  };
  return all.slice(Math.max(0, all.findLastIndex(isShade)));
}

/** All faults of what shows now in which a window has a part. */
export async function findFaults(): Promise<Fault[]> {
  stage.layoutNow();
  // tips and flying gains belong to no view: they pass by
  const all = inPlay(drawn()).filter(({ object }) => viewOf(object));
  const texts = all.flatMap((leaf) => textOf(leaf) ?? []).map((text) => {
    const near = all.filter(({ box }) => wide(common(box, text.box)) > -text.size && high(common(box, text.box)) > -text.size);
    return { ...text, below: near.filter(({ order }) => order < text.order), over: near.filter(({ order }) => order > text.order) };
  });
  await Promise.all([...new Set(texts.flatMap(({ below, over }) => [...below, ...over]))].map(readPicture));

  const faults: Fault[] = [];
  const isOurs = ({ object }: Leaf) => isBrought(viewOf(object)!);
  const tell = ({ object, box }: Text, what: string, other?: DisplayObject) => void faults.push({ what, object, other, box });
  const isHidden = (over: Leaf[], at: Point) => over.reduce((clear, leaf) => clear * (1 - hides(leaf, at)), 1) < HIDDEN;
  const readable = texts.filter((text) => {
    const letters = text.lines.flatMap((line) => line.letters).filter((at) => holds(text.room, at));
    const hidden = letters.filter((at) => isHidden(text.over, at));
    if (hidden.length >= letters.length * MOST_HIDDEN) return false;
    const [first] = hidden;
    const cover = first && text.over.findLast((leaf) => hides(leaf, first) > FAINT);
    if (cover && (isOurs(text) || isOurs(cover))) tell(text, 'is hidden in part', cover.object);
    return true;
  });
  for (const text of readable) {
    for (const other of readable) {
      if (other.order <= text.order || !(isOurs(text) || isOurs(other))) continue;
      const crossing = text.lines.some((a) => other.lines.some((b) => {
        const both = common(common(a.ink, b.ink), common(text.room, other.room));
        return wide(both) > CLOSE && high(both) > CLOSE && !isHidden(text.over, middleOf(both));
      }));
      if (crossing) tell(text, 'crosses a text', other.object);
    }
    if (!isOurs(text)) continue;
    if (text.size < SMALLEST - ROUNDING) tell(text, 'is too small');
    for (const { ink } of text.lines) {
      // a list has taken it away
      if (!holds(text.room, middleOf(ink)) && (text.scrolls.across || text.scrolls.down)) continue;
      const { left, right, top, bottom } = text.room;
      const isCut = !text.scrolls.across && (ink.left < left - CLOSE || ink.right > right + CLOSE);
      if (isCut || (!text.scrolls.down && (ink.top < top - CLOSE || ink.bottom > bottom + CLOSE))) tell(text, 'is cut at an edge');
      const plate = plateOf(ink, text.below);
      if (plate && (ink.left < plate.box.left - CLOSE || ink.right > plate.box.right + CLOSE)) tell(text, 'runs out of its plate', plate.object);
    }
  }
  return [...faults, ...coveredButtons()];
}

/** What a line is written on: the topmost panel, button or band below its middle that is as high as the line. */
function plateOf(ink: Box, below: Leaf[]): Leaf | undefined {
  const at = middleOf(ink);
  return below.findLast((leaf) => {
    const { object, box } = leaf;
    const isPlate = object instanceof Rect || (object instanceof TextureView && object.scale9Grid);
    return isPlate && !(object.parent instanceof Bar) && high(box) >= high(ink) && hides(leaf, at) > FAINT;
  });
}

/** Buttons of the newest window that others take more than a third of. */
function coveredButtons(): Fault[] {
  return offered().filter((button) => button instanceof PushButton || nameOf(button).startsWith('btn')).flatMap((button) => {
    const points = Array.from({ length: PARTS ** 2 }, (_, i) =>
      button.toStage(((i % PARTS) + 0.5) * (button.width / PARTS), (Math.floor(i / PARTS) + 0.5) * (button.height / PARTS)));
    const over = points.flatMap((at) => objectOver(button, at) ?? []);
    // who lies under all of something waits for it to go
    const isCovered = over.length > points.length / 3 && over.length < points.length;
    return isCovered ? [{ what: 'is covered', object: button, other: over[0], box: boxOf(button) }] : [];
  });
}
