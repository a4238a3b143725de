/*
 * Ties the numbers of effect kinds to classes, and derives from each class how its effects take
 * part in a battle. The `node` flag isn't written down anywhere: it is false for whatever descends
 * from `TypeEffect`, directly or through `ShareEffect`, and true for the rest. Kind 301, for
 * example, extends `PassiveEffect` itself and so acts at events. `createEffect` passes the flag on
 * to `init`, and `PassiveEffectGroup` files the effect by it. A new kind therefore needs a line in
 * `classes` and the right base class, nothing more.
 */
import * as anger from './angerEffects.ts';
import * as attribute from './attributeEffects.ts';
import * as buff from './buffEffects.ts';
import * as damage from './damageEffects.ts';
import * as life from './lifeEffects.ts';
import { type PassiveEffect, TypeEffect } from './PassiveEffect.ts';
import * as share from './shareEffects.ts';
import * as skill from './skillEffects.ts';

/**
 * Constructors without parameters, because the row only arrives with `init`. Abstract classes
 * don't fit this type, so a base such as `ShareEffect` can't be entered as a kind by mistake.
 */
type EffectClass = new () => PassiveEffect;

/** Each kind of effect by its number in the column `type` of "skill_effect". */
const classes: Readonly<Record<number, EffectClass>> = {
  301: anger.ChangeAngerEffect,
  302: buff.AddBuffEffect,
  303: buff.ImproveBuffProEffect,
  304: buff.DeadAddBuffEffect,
  305: buff.HpAddBuffEffect,
  306: share.AtkTargetBuff1Effect,
  307: life.UndeadEffect,
  308: life.UndeadGainEffect,
  309: buff.HaloBuffEffect,
  310: attribute.TeamAttribEffect,
  311: share.AtkTargetBuff2Effect,
  312: share.AtkTargetVocationEffect,
  313: skill.PursuitEffect,
  314: skill.PursuitStrengthenEffect,
  315: share.AttackedTargetSexEffect,
  316: damage.BlockThornsEffect,
  317: damage.BlockThornsAdvanceEffect,
  318: damage.ThornsEffect,
  319: buff.DepressedAdvanceEffect,
  320: anger.HasBuffAddAngerEffect,
  321: buff.AtkTargetBuff3Effect,
  322: buff.AtkTargetBuff4Effect,
  323: share.AtkAngerTargetEffect,
  324: share.AttackedTargetBuffEffect,
  325: buff.HasBuffAddBuffEffect,
  326: buff.BuffAdvanceEffect,
  327: damage.HpPerDmgEffect,
  328: damage.AtkPerDmgEffect,
  329: damage.Effect328AdvanceEffect,
  330: damage.BurnBlastEffect,
  331: buff.AliveAddBuffEffect,
  332: share.AttackedReduceEffect,
  333: share.LessTargetAddDmgEffect,
  334: share.ProMustCriticalEffect,
  335: buff.LossHpAddBuffEffect,
  336: share.NonCritDmgPromoteEffect,
  337: share.TargetHpPerDmgPromoteEffect,
  338: anger.InjuredRestoreAngerEffect,
  339: damage.KillingEffect,
  340: damage.DmgTransferHpEffect,
  341: share.SelfBuffAddDmgEffect,
  342: anger.StealAngerEffect,
  343: life.RestoreHpEffect,
  344: share.CarryDmgEffect,
  345: attribute.IgnoreAttrEffect,
  346: attribute.AttrAddEffect,
  347: life.AttrRestoreHpEffect,
  348: share.AtkSexDmgAddEffect,
  349: life.Effect307ChangeEffect,
  350: buff.PursuitBuffEffect,
  351: skill.ReplaceEffect,
  352: share.AtkBuffCritAddEffect,
  401: attribute.OffensiveEffect,
  402: attribute.DefensiveEffect,
  403: attribute.OffensiveAdditionEffect,
  404: attribute.DefensiveAdditionEffect,
};

/** The class of a kind, and whether it acts by itself at events (`node`) or is asked by others. */
export const EffectTypeMapping: Readonly<Record<number, { ctor: EffectClass; node: boolean }>> = Object.fromEntries(
  Object.entries(classes).map(([kind, ctor]) => [kind, { ctor, node: !(ctor.prototype instanceof TypeEffect) }]),
);
