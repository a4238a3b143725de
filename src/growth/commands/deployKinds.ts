/** Pages of the pop-up: commands for a slot, compose, exchange. */
export const DeployPage = { DEPLOY_PAGE1: 0, DEPLOY_PAGE2: 1, DEPLOY_PAGE3: 2 } as const;

/** How a command grows: by levels, by stars. */
export const DeployUpType = { DEPLOY_UP1: 1, DEPLOY_UP2: 2 } as const;

/** The slots of a hero. */
export const DeployPos = { DEPLOY_POS1: 1, DEPLOY_POS2: 2 } as const;

/** What is chosen for an exchange: the command to give up, the one wanted for it. */
export const DeployChooseType = { DEPLOY_CHOOSE1: 1, DEPLOY_CHOOSE2: 2 } as const;

export const DeployQualityConst = {
  /** What plays behind the bonus of two commands, by its quality. */
  ballEffMcSource: { 4: 'nlq_mc_purple', 5: 'nlq_mc_orange', 6: 'nlq_mc_red', 7: 'nlq_mc_yellow' } as Readonly<Record<number, string>>,
};
