import { platform } from '../../boot/PlatformAdapter.ts';
import { App } from '../../framework/App.ts';
import type { SoundPlayer } from '../../framework/SoundMgr.ts';
import { GameData } from '../GameData.ts';
import { formatVolume, H5Sound, SoundKind } from './H5Sound.ts';
import { SceneId } from '../kinds/SceneId.ts';
import { MusicName, SoundConfig, SoundStorageKey } from './SoundConfig.ts';

const ENDLESS = 0;
const ONCE = 1;

/** A stored volume from 0 to 100, or the game's own while none is stored. */
function volumeOf(key: string, initial: 'music' | 'Soundeffects') {
  const stored = platform.getLocalDataByKey(key);
  return formatVolume((stored ? Number(stored) : SoundConfig.getVolume(initial)) / 100);
}

const isFightScene = () => {
  const scene = App.SceneMgr.getCurrScene();
  return scene === SceneId.BATTLE || scene === SceneId.IDLE;
};

/** The game's two musics, of which one plays, and its effects. Silent before the first touch and in the background. */
export class H5SoundPlayer implements SoundPlayer {
  bgMusic: H5Sound | undefined;
  fightMusic: H5Sound | undefined;

  playBgMusic(name: string) {
    this.stopFightMusic();
    const volume = this.getMusicVolume();
    if (!this.checkState() || volume <= 0) return;
    this.bgMusic ??= new H5Sound(name, SoundKind.MUSIC, ENDLESS, volume);
    this.bgMusic._key = name;
    this.#play(this.bgMusic, volume);
  }

  playFightMusic(name: string) {
    this.stopBgMusic();
    const volume = this.getMusicVolume();
    if (!this.checkState() || volume <= 0) return;
    this.fightMusic ??= new H5Sound(name, SoundKind.MUSIC, ENDLESS, volume);
    this.#play(this.fightMusic, volume);
  }

  stopBgMusic() {
    this.bgMusic?.stopSound();
  }

  stopFightMusic() {
    this.fightMusic?.stopSound();
  }

  playEffectMusic(name: string) {
    const volume = this.getEffectVolume();
    if (this.checkState() && volume > 0) new H5Sound(name, SoundKind.EFFECT, ONCE, volume).playSound();
  }

  playClick() {
    this.playEffectMusic(SoundConfig.getMusic(MusicName.clickMusic));
  }

  /** A shot of the lead character. */
  playGun() {
    const name = SoundConfig.getMusic(MusicName.gunMusic);
    if (name) this.playEffectMusic(name);
  }

  pause() {
    GameData.IN_BACK = true;
    this.#stopMusic();
  }

  resume() {
    GameData.IN_BACK = false;
    if (isFightScene()) this.playFightMusic(SoundConfig.getMusic(MusicName.battleMusic));
    else this.playBgMusic(SoundConfig.getMusic(MusicName.noBattleMusic));
  }

  /** Back to the login screen: the next touch starts the music again. */
  restart() {
    GameData.SOUND_PLAY = false;
    this.#stopMusic();
  }

  /** Sounds are small and stay. */
  destroySound() {}

  /** The player has moved the slider of the music. */
  updateVolume() {
    const volume = this.getMusicVolume();
    this.bgMusic?.setVolume(volume);
    this.fightMusic?.setVolume(volume);
    if (this.checkState()) (isFightScene() ? this.bgMusic : this.fightMusic)?.setVolume(0);
  }

  /** Whether sound may play; the musics stop if not. */
  checkState(): boolean {
    if (GameData.SOUND_START_LOAD && !GameData.IN_BACK) return true;
    console.warn(
      GameData.SOUND_START_LOAD
        ? 'the game is in the background,not arrow play sound!'
        : 'no touch with the device,not arrow play sound!',
    );
    this.#stopMusic();
    return false;
  }

  getMusicVolume() {
    return volumeOf(SoundStorageKey.MUSIC_VALUE_KEY, 'music');
  }

  getEffectVolume() {
    return volumeOf(SoundStorageKey.SOUND_VALUE_KEY, 'Soundeffects');
  }

  getPlatformVolume() {
    return formatVolume(Number(platform.getLocalDataByKey(SoundStorageKey.MUSIC_VALUE_KEY) ?? 0) / 100);
  }

  /** One that plays already goes on. */
  #play(music: H5Sound, volume: number) {
    music.setVolume(volume);
    if (!music.isPlaying) music.playSound();
  }

  #stopMusic() {
    this.stopBgMusic();
    this.stopFightMusic();
  }
}
