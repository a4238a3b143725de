const notBuilt = async () => undefined;

/** Screens that others open by name. Their code loads when they first open. */
export const viewLoaders = {
  AvatarScoreView: notBuilt,
  VipProtEffectView: notBuilt,
  StatusBar: notBuilt,
};
