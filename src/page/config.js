globalThis._gameCfg_ = {};
