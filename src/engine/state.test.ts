import { computed, getDependencyTree, observable } from 'mobx';
import { expect, test, vi } from 'vitest';
import { follow, observer, react } from './state.ts';
import { advance } from './testing.ts';

class Purse {
  @observable accessor gold = 1;
  @observable accessor gems = 1;
  @computed get sum() {
    return this.gold + this.gems;
  }
}

test('a followed function runs at once, then once for all changes within the delay', async () => {
  const purse = new Purse();
  const seen: number[] = [];
  const stop = follow(() => void seen.push(purse.sum), { delay: 30 });
  expect(seen).toEqual([2]);
  purse.gold = 5;
  await advance(20);
  purse.gems = 5;
  expect(seen).toEqual([2]);
  await advance(10);
  expect(seen).toEqual([2, 10]);
  expect(getDependencyTree(stop).dependencies).toHaveLength(1);
  purse.gold = 6;
  stop();
  await advance(100);
  expect(seen).toEqual([2, 10]);
});

test('an effect gets the first value and each new one, and may write', async () => {
  const purse = new Purse();
  const seen: number[] = [];
  react(() => purse.gold, (gold) => {
    seen.push(gold + purse.gems);
    purse.gems = 0;
  }, { delay: 30 });
  expect(seen).toEqual([2]);
  purse.gems = 7;
  await advance(30);
  purse.gold = 3;
  expect(seen).toEqual([2]);
  await advance(30);
  expect(seen).toEqual([2, 10]);
});

test('what throws is logged and goes on with the next change', () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const purse = new Purse();
  const effect = vi.fn();
  react(() => {
    if (purse.gold === 1) throw new Error('poor');
    return purse.gold;
  }, effect);
  expect(effect).not.toHaveBeenCalled();
  expect(log).toHaveBeenCalledOnce();
  purse.gold = 2;
  expect(effect).toHaveBeenCalledWith(2);
  log.mockRestore();
});

test('each class lists its own observers, those of its base first', () => {
  class Base {
    @observer drawName() {}
    @observer drawPower() {}
  }
  class Left extends Base {
    @observer drawArmy() {}
    @observer override drawName() {}
  }
  class Right extends Base {
    @observer drawBag() {}
  }
  const observers = (object: object) => (object.constructor as any).__update__;
  expect(observers(new Left())).toEqual(['drawName', 'drawPower', 'drawArmy']);
  expect(observers(new Base())).toEqual(['drawName', 'drawPower']);
  expect(observers(new Right())).toEqual(['drawName', 'drawPower', 'drawBag']);
  new Left();
  expect(observers(new Left())).toEqual(['drawName', 'drawPower', 'drawArmy']);
});
