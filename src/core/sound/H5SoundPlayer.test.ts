import { beforeEach, expect, test, vi } from 'vitest';
import { platform } from '../../boot/PlatformAdapter.ts';
import { SOUND_END } from '../../engine/events.ts';
import { Dispatcher } from '../../engine/Dispatcher.ts';
import { resources } from '../../engine/resources/resources.ts';
import { tick } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { BaseScene } from '../../framework/views/BaseScene.ts';
import { addClickEffect } from './soundUnlock.ts';
import { H5SoundPlayer } from './H5SoundPlayer.ts';
import { SceneId } from '../kinds/SceneId.ts';
import { TableReader } from '../tables/TableReader.ts';

class Channel extends Dispatcher {
  volume = 1;
  constructor(readonly name: string, readonly times: number) {
    super();
  }

  stop() {
    playing = playing.filter((channel) => channel !== this);
  }

  end() {
    this.stop();
    this.dispatchEventWith(SOUND_END);
  }
}

let playing: Channel[] = [];
let stored: Record<string, string> = {};
let player: H5SoundPlayer;
const names = () => playing.map(({ name }) => name);

/** A sound that is there already, or comes when the returned function is called. */
function sound(name: string, isLate = false) {
  const value = {
    play(times: number) {
      const channel = new Channel(name, times);
      playing.push(channel);
      return channel;
    },
  };
  if (!isLate) {
    resources.put(name, value);
    return () => {};
  }
  let arrive = () => {};
  vi.spyOn(resources, 'load').mockReturnValueOnce(new Promise((done) => {
    arrive = () => done(value);
  }));
  return () => arrive();
}

beforeEach(() => {
  for (const level of ['warn', 'log'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  vi.spyOn(platform, 'getLocalDataByKey').mockImplementation((key) => stored[key]);
  playing = [];
  stored = {};
  TableReader.setData({ sound_init: {
    noBattleMusic: 'camp', battleMusic: 'fight', clickMusic: 'click', gunMusic: '', music: '60', Soundeffects: '55',
  } });
  player = new H5SoundPlayer();
  App.SoundMgr.setPlayer(player);
  App.SceneMgr.register(SceneId.IDLE, new BaseScene());
  App.SceneMgr.register(SceneId.HOME, new BaseScene());
  App.SceneMgr.runScene(SceneId.IDLE);
  return () => void vi.restoreAllMocks();
});

async function touch() {
  addClickEffect();
  await tick();
}

test('nothing sounds before the first touch, which starts the music of the scene', async () => {
  for (const name of ['camp', 'fight', 'click']) sound(name);
  player.playFightMusic('fight');
  player.playClick();
  expect(playing).toEqual([]);
  await touch();
  expect(playing).toMatchObject([{ name: 'fight', times: 0, volume: 0.6 }]);
  player.playClick();
  expect(playing[1]).toMatchObject({ name: 'click', times: 1, volume: 0.5 });
  playing[1].end();
  await touch();
  expect(names()).toEqual(['fight']);
});

test('the music follows the scene and the background', async () => {
  for (const name of ['camp', 'fight']) sound(name);
  await touch();
  player.playBgMusic('camp');
  expect(names()).toEqual(['camp']);
  App.SceneMgr.runScene(SceneId.HOME);
  player.pause();
  player.playClick();
  expect(names()).toEqual([]);
  player.resume();
  expect(names()).toEqual(['camp']);
  player.restart();
  expect(names()).toEqual([]);
  await touch();
  expect(names()).toEqual(['camp']);
});

test('a music that still loads plays once, or not at all if it was stopped', async () => {
  const arrive = sound('fight', true);
  await touch();
  await touch();
  arrive();
  await tick();
  expect(names()).toEqual(['fight']);
  player.stopFightMusic();

  const late = sound('camp', true);
  player.playBgMusic('camp');
  player.pause();
  late();
  await tick();
  expect(names()).toEqual([]);
});

test('a music that plays goes on when its scene asks for it again', async () => {
  for (const name of ['camp', 'fight']) sound(name);
  await touch();
  const [music] = playing;
  vi.mocked(console.warn).mockClear();
  stored = { musicValueKey: '30' };
  player.resume();
  expect([playing, music.volume, vi.mocked(console.warn).mock.calls]).toEqual([[music], 0.3, []]);
});

test('volumes go in tenths, and below the first there is silence', async () => {
  for (const name of ['camp', 'fight', 'click']) sound(name);
  stored = { musicValueKey: '9', soundValueKey: '0' };
  await touch();
  player.playClick();
  expect([playing, player.fightMusic]).toEqual([[], undefined]);
  stored = { musicValueKey: '', soundValueKey: '' };
  expect([player.getMusicVolume(), player.getEffectVolume(), player.getPlatformVolume()]).toEqual([0.6, 0.5, 0]);
  player.playFightMusic('fight');
  stored = { musicValueKey: '38' };
  player.updateVolume();
  expect(playing[0].volume).toBe(0.3);
});
