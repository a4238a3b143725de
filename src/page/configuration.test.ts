import { readFileSync } from 'node:fs';
import { runInNewContext } from 'node:vm';
import { expect, test } from 'vitest';
import type { GameCfg } from '../boot/GameCfg.ts';
import { adapterSettings } from '../boot/hosts/AdapterSettings.ts';
import { gameCfg } from '../../standin/account/settings.ts';
import { doubtsIn, fieldNames, missingIn } from './configuration.ts';

test('config.js names every setting, and the page what still has to be filled in', () => {
  const page: { _gameCfg_?: GameCfg } = {};
  runInNewContext(readFileSync('src/page/config.js', 'utf8'), page);
  const config = page._gameCfg_!;
  expect(Object.keys(config).toSorted()).toEqual(fieldNames.toSorted());
  expect(Object.keys(config.adapter!)).toEqual(Object.keys(adapterSettings()));
  const needed = ['accURL', 'loginURI', 'serverGroupURI', 'xxkey'];
  expect(missingIn(config)).toEqual(needed.map((name) => `config.js: ${name} is not filled in`));
});

test('a misspelt setting is named, and a value that can hardly be meant', () => {
  const { accURL, ...rest } = gameCfg('http://account');
  expect(missingIn({ accURL, ...rest })).toEqual([]);
  const misspelt = { accUrl: accURL, ...rest } as GameCfg;
  expect([...missingIn(misspelt), ...doubtsIn(misspelt)]).toEqual(['config.js: accURL is missing', 'config.js: accUrl is no setting']);
  const doubtful = { platform: 'H5', accURL: 'https://account/', resURL: 'https://files', adapter: { packagegame: '1' } } as GameCfg;
  expect(doubtsIn(doubtful).map((line) => line.split(' ')[1])).toEqual(['adapter.packagegame', 'platform', 'accURL', 'resURL']);
  expect(missingIn({ ...gameCfg('account.example'), xxkey: '1' })).toEqual(['config.js: accURL has to begin with "https://" or "http://"']);
  expect(missingIn(undefined)).toHaveLength(1);
});
