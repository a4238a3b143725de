import type { Component } from '../../engine/components/Component.ts';
import { ItemType } from '../../core/items/Item.ts';
import { HeroItemRenderer } from '../hero/HeroItemRenderer.ts';
import { CommIcon } from './CommIcon.ts';

interface IconGenerator {
  create(): Component & { data?: any };
  destroy(icon: Component): void;
}

const CommIconGenerator: IconGenerator = {
  create: () => CommIcon.create(),
  destroy: (icon) => CommIcon.release(icon as CommIcon),
};

const HeroIconGenerator: IconGenerator = {
  create: () => new HeroItemRenderer(),
  destroy: (icon) => icon.removeSelf(),
};

/** Heroes have a card of their own, all else the common icon. */
export const generators: Record<number, IconGenerator> = {
  [ItemType.item]: CommIconGenerator,
  [ItemType.hero]: HeroIconGenerator,
};

export function getIconGenerator(type: number | undefined): IconGenerator {
  return generators[type ?? ItemType.item] ?? CommIconGenerator;
}
