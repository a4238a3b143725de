/*
 * Pins how pairs sum up by id, and that sums leave the pairs handed in untouched.
 */
import { expect, test } from 'vitest';
import { Attrib } from './Attrib.ts';
import { Attributes } from './Attributes.ts';

test('a first value stays as it is, a sum never falls below 0', () => {
  const attributes = Attributes.from([{ k: 101, v: 3 }, { k: 102, v: -5 }]);
  // 3 - 5 is cut to 0 before 2 comes on top; adding -3 in one go would give 0.
  attributes.add([new Attrib(101, -5), new Attrib(101, 2)]);
  expect(attributes.getAttribValue(101)).toBe(2);
  expect(attributes.getAttribValue(102)).toBe(-5);
  expect(attributes.getAttribValue(103)).toBe(0);
  expect(() => new Attrib(101, 1).addProp(new Attrib(102, 1))).toThrow('不同属性不能绝对值加成');
});

test('what is added is copied', () => {
  const pair = new Attrib(101, 1);
  const attributes = new Attributes();
  attributes.addAttrib(pair);
  // The clone sums to 2 in pairs of its own, which must not show in the original.
  attributes.clone().addAttrib(pair);
  attributes.addAttrib(pair);
  expect([pair.v, attributes.getAttribValue(101)]).toEqual([1, 2]);
});
