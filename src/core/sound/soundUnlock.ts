import { App } from '../../framework/App.ts';
import { GameData } from '../GameData.ts';
import { MusicName, SoundConfig } from './SoundConfig.ts';

/** The first touch allows the page to make sound: from then on the scene's music plays. */
export function addClickEffect(): void {
  if (!GameData.SOUND_START_LOAD) void load();
  if (GameData.SOUND_LOADED && !GameData.SOUND_PLAY) play();
}

async function load() {
  GameData.SOUND_START_LOAD = true;
  console.log('sound load start');
  try {
    await Promise.all([MusicName.noBattleMusic, MusicName.battleMusic].map(async (name) => SoundConfig.getMusic(name)));
    console.log('sound load finish');
    GameData.SOUND_LOADED = true;
    App.SoundMgr.resume();
  } catch (error) {
    // the next touch tries again
    console.error(error);
    GameData.SOUND_START_LOAD = GameData.SOUND_LOADED = false;
  }
}

function play() {
  GameData.SOUND_PLAY = true;
  App.SoundMgr.resume();
}
