import { BuriedPoint } from '../boot/BuriedPoint.ts';
import { EventMgr } from '../boot/EventMgr.ts';
import { GuildRecoordIndex } from '../boot/GuildRecoordIndex.ts';
import { LoginUtil } from '../boot/LoginUtil.ts';
import { MainData } from '../boot/MainData.ts';
import { MainEvent } from '../boot/MainEvent.ts';
import { Clock } from '../core/Clock.ts';
import { H5SoundPlayer } from '../core/sound/H5SoundPlayer.ts';
import { MCDataCaches } from '../core/clips/MCDataCaches.ts';
import { brought } from '../core/features.ts';
import { GameData } from '../core/GameData.ts';
import { forgetRetries } from '../core/loads.ts';
import { SceneId } from '../core/kinds/SceneId.ts';
import { DESIGN_HEIGHT, DESIGN_WIDTH, screenBorders } from '../core/screenBorders.ts';
import { services } from '../core/services.ts';
import { socket } from '../core/socket.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import { unpackTables } from '../core/tables/unpackTables.ts';
import { timed } from '../core/timed.ts';
import { loadView } from '../core/views.ts';
import { Container } from '../engine/display/Container.ts';
import { ENTER_STAGE } from '../engine/events.ts';
import { after, onFrame, onPause, onResume } from '../engine/loop.ts';
import { resources } from '../engine/resources/resources.ts';
import { theme } from '../engine/skins/theme.ts';
import { App } from '../framework/App.ts';
import { EngineExtension } from '../framework/behaviors/EngineExtension.ts';
import { LayerMgr } from '../framework/views/LayerMgr.ts';
import { Layer } from '../ui/views/Layer.ts';
import { catchUp, caughtUp, giveUp, heard, leaveToLogin, loggedIn, ROLE } from './catchUp.ts';
import { knowFiles, themeFile } from './firstFiles.ts';
import { enterFirstScene } from './firstScene.ts';
import { rememberOwned } from './gains.ts';
import { GameStateBattle } from './GameStateBattle.ts';
import { GameViewStrategy } from './GameViewStrategy.ts';
import { Loading, showProgress } from './Loading.ts';
import { AccountCtrl } from './login/AccountCtrl.ts';
import { AccountProxy } from './login/AccountProxy.ts';
import { breakOff, LoginText, session } from './login/session.ts';
import { bringOthers } from './otherFeatures.ts';
import { initRoute, listenForErrors } from './routes.ts';
import { BattleScene } from './scenes/BattleScene.ts';
import { CreateScene } from './scenes/CreateScene.ts';
import { HomeScene } from './scenes/HomeScene.ts';
import { IdleScene } from './scenes/IdleScene.ts';
import { GunFightScene, LegionWarScene } from './scenes/MapScene.ts';
import { StoryScene } from './scenes/StoryScene.ts';
import { welcomeRole } from './welcomeRole.ts';

const SOON = ['BattleResultWinView', 'BattleResultLoseView', 'BossIntrduceView'] as const;
const TEXTURES_MS = 30_000;
const CLIPS_MS = 24_000;
const BASE_LOADS_MS = 4000;
const BATTLE_TICK_MS = 62.5;

/**
 * The root of the game, on the stage from the first login tap on. It installs what the game stands
 * on, logs the role in, has its data loaded and enters the first scene. The login screen comes back
 * with `restartLogin`, and the next tap there logs in again on the same root.
 */
export class GameMain extends Container {
  themeLoaded = false;
  /** The player's data are there, and the first scene has yet to be entered. */
  isReady = false;
  #themeFailed = false;
  /** Tables and routes are there. */
  #isInstalled = false;
  readonly #clock: Clock;
  #loading: Loading | undefined;

  constructor() {
    super();
    App.init();
    EngineExtension.instance.resgiter();
    this.#clock = this.addComponent(Clock);
    session.isOpen = true;
    this.once(ENTER_STAGE, this.onAddToStage, this);
    EventMgr.inst.on('LOGIN_COMPLETE', this.loginComplete, this);
    EventMgr.inst.on('DO_SOCKET_CLOSE', this.#stopLoading, this);
    EventMgr.inst.on('DATA_LOAD_COMPLETE', this.prepareScene, this);
    EventMgr.inst.on('REPLY_MISSED', catchUp);
    Object.assign(socket, { caughtUp, heard, remember: rememberOwned });
    EventMgr.inst.on(MainEvent.RELOGIN, this.restartLogin, this);
    App.ViewMgr.setViewStrategy(new GameViewStrategy());
    App.SoundMgr.setPlayer(new H5SoundPlayer());
    App.ResourceMgr.isViewId = true;
  }

  onAddToStage() {
    resources.crossOrigin = 'anonymous';
    App.StageUtils.startFullscreenAdaptation(DESIGN_WIDTH, DESIGN_HEIGHT, this.onResize);
    void this.loadResConfig();
    this.initScene();
    services.world.begin();
    App.ResourceMgr.start(TEXTURES_MS);
    App.TimerMgr.doTimer(CLIPS_MS, 0, this.#dropIdleClips, this);
    onFrame(App.TimerMgr.onEnterFrame, App.TimerMgr);
  }

  async loadResConfig() {
    LoginUtil.report(GuildRecoordIndex.record12, BuriedPoint.point15);
    try {
      await knowFiles();
      await this.preloadSkinAndResource();
    } catch (error) {
      this.#fail(error);
    }
  }

  initScene() {
    Layer.init();
    const scenes = App.SceneMgr;
    scenes.register(SceneId.HOME, new HomeScene());
    scenes.register(SceneId.IDLE, new IdleScene());
    scenes.register(SceneId.BATTLE, new BattleScene());
    scenes.register(SceneId.CREATE, new CreateScene());
    scenes.register(SceneId.LEGIONWAR, new LegionWarScene());
    scenes.register(SceneId.STORY, new StoryScene());
    scenes.register(SceneId.GUNFIGHT, new GunFightScene());
  }

  /** Nothing but the first scene waits for the skins. */
  preloadSkinAndResource() {
    this.loadSkin();
    return this.preloadResource();
  }

  loadSkin() {
    this.#themeFailed = false;
    showProgress(322, 60);
    LoginUtil.report(GuildRecoordIndex.record13, BuriedPoint.point16);
    LoginUtil.report(GuildRecoordIndex.record14, BuriedPoint.point17);
    theme.load(themeFile(), () => this.themeLoadFinish(), () => {
      this.#themeFailed = true;
      this.#fail('no skins');
    });
  }

  themeLoadFinish() {
    this.themeLoaded = true;
    LoginUtil.report(GuildRecoordIndex.record15, BuriedPoint.point18);
    this.preLoadFinish();
  }

  async preloadResource() {
    showProgress(376, 70);
    AccountCtrl.getInst().init();
    await resources.loadGroup('preload', this);
    // the player may have gone back to the login screen, and on again
    if (session.isOpen && !this.#isInstalled) this.startGame();
  }

  onProgress() {
    showProgress(430, 80);
  }

  startGame() {
    this.parser();
    listenForErrors();
    services.chatRouter.init();
    initRoute(brought.routes);
    this.#isInstalled = true;
    // made before the first scene starts the battle
    const battles = GameStateBattle.inst;
    this.relogin();
    App.TimerMgr.doTimer(BATTLE_TICK_MS, 0, (elapsed) => battles.Update(elapsed), this);
    App.TimerMgr.doFrame(1, 0, (elapsed) => services.world.render(elapsed), this);
    App.TimerMgr.doFrame(1, 0, (elapsed) => services.skillRender.render(elapsed), this);
    onPause(this.#pause, this);
    onResume(this.#resume, this);
  }

  @timed parser() {
    TableReader.setData(unpackTables('config_bz'));
  }

  /** The player has tapped "log in". */
  relogin() {
    session.isOpen = true;
    session.hasScene = false;
    if (!this.#isInstalled) {
      void this.loadResConfig();
      return;
    }
    if (this.#themeFailed) this.loadSkin();
    showProgress(483, 90);
    void AccountProxy.getInst().accloginReq();
  }

  loginComplete() {
    showProgress(510, 95);
    console.log('登录游戏成功,开始加载...');
    this.#clock.startTick();
    socket.loggedIn(ROLE);
    // what a running game needs within seconds doesn't wait for its code
    for (const name of [...GameViewStrategy.ViewNotReleaseConst, ...SOON]) loadView(name).catch(console.error);
    void this.loading();
  }

  /** Fetches the player's data. After a lost connection the scene goes on with them, else the first one comes. */
  async loading() {
    this.#stopLoading();
    const loading = (this.#loading = new Loading());
    try {
      welcomeRole();
      await loading.run();
      if (!loading.isCurrent) return;
      if (!MainData.accountData.reconnect) {
        this.isReady = true;
        this.preLoadFinish();
      }
      loading.finish();
      loggedIn();
    } catch (error) {
      if (loading.isCurrent) this.#fail(error);
      else console.error('loading error:', error);
    }
  }

  /** Both the skins and the player's data are needed for a scene. */
  preLoadFinish() {
    if (this.themeLoaded && this.isReady) EventMgr.inst.event('DATA_LOAD_COMPLETE');
  }

  prepareScene() {
    LoginUtil.removeLoginUI();
    this.#showVersion(false);
    this.isReady = false;
    session.hasScene = true;
    enterFirstScene();
    void bringOthers();
    // the base shall not wait for its map, nor the first scene for the base
    after(BASE_LOADS_MS, () => resources.loadGroup('base').catch(console.error));
  }

  /** Back to the login screen. The game waits for the next login; its last data stay until then. */
  restartLogin() {
    session.isOpen = false;
    GameData.readyNotify = false;
    giveUp();
    this.#stopLoading();
    AccountProxy.getInst().leave();
    if (this.#isInstalled) {
      // fought on without a line, they would be lost, and change the scene behind the login screen
      services.reportPlayer.leave();
      services.battle.clearBattle(false);
    }
    App.SceneMgr.getScene(App.SceneMgr.getCurrScene())?.onExit();
    App.ViewMgr.closeAll();
    LayerMgr.removeAllLayer();
    LoginUtil.removeLoginUI();
    this.#showVersion(true);
    void MainData.loginMain?.restart();
    App.SoundMgr.restart();
    this.#clock.dispose();
    // a loading that failed has left them standing
    App.TimerMgr.setDoTimerPause(false);
  }

  readonly onResize = () => {
    App.ViewMgr.adaptViews();
    if (session.hasScene) screenBorders.adapterLayer();
    EventMgr.inst.event('GAME_RESIZE');
  };

  /** The player reads that it went wrong; the way on leads over the login screen. */
  #fail(reason: unknown) {
    console.error('loading error:', reason);
    breakOff(LoginText.FAILED);
  }

  /** It belongs to the login screen. */
  #showVersion(isShown: boolean) {
    const label = LoginUtil.getVerText();
    if (label) label.visible = isShown;
  }

  #stopLoading() {
    forgetRetries();
    leaveToLogin();
    if (this.#loading) this.#loading.isCurrent = false;
    // skins that come late must not open a scene now
    this.isReady = false;
  }

  #dropIdleClips() {
    App.MCMgr.destroyRes();
    App.MCUtils.destroyRes();
    App.SoundMgr.destroySound();
    MCDataCaches.clear();
  }

  #pause() {
    App.SoundMgr.pause();
    EventMgr.inst.event('GAME_PAUSE');
  }

  #resume() {
    App.SoundMgr.resume();
    EventMgr.inst.event('GAME_RESUME');
  }
}
