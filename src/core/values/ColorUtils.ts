/*
 * Finds the colour for an item's quality and delivers it as a number, as hex text, as markup or
 * directly on a label. The quality paths all rest on one lookup, so they share its fallback. For a
 * label, the text is wrapped in a font tag, parsed, assigned as the label's flow and also
 * returned.
 */
import type { Label } from '../../engine/text/Label.ts';
import type { TextFlow } from '../../engine/text/markup.ts';
import { htmlParser } from '../i18n.ts';
import { QualityColor } from './QualityColor.ts';
import { StringUtils } from './StringUtils.ts';

const _cc = { white: 0xffffff, lightblue: 0x9bbae1, ful: 0x5d8e17, lack: 0xf0604a, normal: 0xe4e4e4 } as const;

/**
 * Qualities without an entry, such as 0 or 10, fall back to white.
 */
const getHexColorByQuality = (quality: number): number => QualityColor.COLOR[quality] ?? QualityColor.WHITE;

/** A colour as text: "#ffbe22". */
const hex2htm = (color: number, hasHash = true) => (hasHash ? '#' : '') + color.toString(16).padStart(6, '0');

/**
 * Quality 6 finds 0xf33737 and gives "#f33737".
 */
const getHtmlColorByQuality = (quality: number) => hex2htm(getHexColorByQuality(quality));

const getColorTxtByQuality = (text: string, quality: number) =>
  StringUtils.toHtmlStr(text, getHtmlColorByQuality(quality));

function setTextColorByQuality(label: Label, text: string, quality: number): TextFlow {
  const flow = htmlParser(getColorTxtByQuality(text, quality));
  label.textFlow = flow;
  return flow;
}

/** Colours of items by their quality. */
export const ColorUtils = {
  _cc,
  getHexColorByQuality,
  getHtmlColorByQuality,
  getHtmlColorByQuality2: getHtmlColorByQuality,
  setTextColorByQuality,
  setTextColorByQualityAndType: setTextColorByQuality,
  setTextItemColor: (label: Label, item: { name: string; quality: number }) =>
    setTextColorByQuality(label, item.name, item.quality),
  getColorTxtByQuality,
  hex2htm,
  /** Whether there is enough of something, as a colour. */
  getUndoneHex: (isLacking: boolean) => (isLacking ? _cc.lack : _cc.ful),
};
