import { page } from '../../src/boot/HostPage.ts';
import { enterHost } from './hosts.ts';

// Runs in the page before the client: a web page with payments. The address chooses what else it plays: `?host=wxgame`
// another host, `?player=anna` another player than the one of this browser.

const PLAYER_KEY = 'player';

/** Everybody who opens the page is a player of their own, and the same one next time. */
function playerOfThisBrowser() {
  const known = localStorage.getItem(PLAYER_KEY) ?? `p${Date.now().toString(36)}`;
  localStorage.setItem(PLAYER_KEY, known);
  return known;
}

const address = new URLSearchParams(location.search);
enterHost(page, address.get('host') ?? 'h5', address.get('player') ?? playerOfThisBrowser());
