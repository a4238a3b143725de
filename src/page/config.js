// The game's settings. Where <...> stands, a value of yours must go; all other lines may stay as they are, or go.
globalThis._gameCfg_ = {
  // the host around the page: h5 (a web page), android, androidDebug, wxgame, qqgame, zeb (a publisher's channels)
  platform: 'h5',
  // number of this version, a higher one with each; the login screen shows it
  version: 1,

  // the account server, and on it the paths of the login and of the list of servers
  accURL: '<https://address>',
  loginURI: '<path>',
  serverGroupURI: '<path>',
  // the key with which requests to it are enciphered, as the account server has it too
  xxkey: '<key>',
  // the path of the account's notice, for which this version doesn't ask
  noticeURI: '',

  // the address under which "resource/" lies, with "/" at its end; empty: beside this file
  resURL: '',
  // a folder under "overlay/" there, whose list puts other files in the place of single ones; a changed one needs a new name
  repRes: '',

  // the publisher's numbers for the channel and for the game
  channel: '',
  gameId: '',
  // identifies the device, where a host knows it
  idfa: '',
  // the server on which reviewers play: nobody can pay there
  sid: '',

  // the notice on the login screen, a paragraph a line; it opens by itself unless status is "0"
  content: '',
  status: '0',
  // a background and figures that show while the host logs the player in
  bgdt1: '',
  bgrw: '',
  // false: the settings have no button for feedback
  btnFeedback: true,
  // true on the video site, where the last gift for coins isn't given
  vandoria: false,

  // what publishers and channels hand out
  adapter: {
    // numbers of games: whose phone app plays rewarded videos ...
    appVideoGames: [],
    // ... whose words are filtered only where the page's address has package_code=<packageCode> ...
    packageGame: '',
    packageCode: '',
    // ... whose words the publisher's SDK checks ...
    wordCheckGame: '',
    // ... and whose chat is also reported to the page around the game
    frameReportGame: '',
    // the origin of that page
    frameOrigin: '',
    // the service that filters words, and the salt of its signatures
    wordFilterURL: '',
    wordFilterSalt: '',
    // positions of rewarded videos: by channel, on QQ, and the seven kinds on WeChat
    channelVideos: {},
    qqVideo: '',
    wxVideos: [],
  },
};

// Who plays. The game waits until the host has logged the player in and puts this here:
// globalThis.loginData = { uid: '...', timestamp: 0, acc: '...', pwd: '...', tokenid: '...', openid: '...' };
// When the account server refuses it, the game calls globalThis.sdkLogin(), which deletes loginData and logs in anew.
