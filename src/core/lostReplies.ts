import { subjectOf } from '../engine/display/subjects.ts';
import { PARAM_TIMEOUT } from '../framework/network/SocketClient.ts';
import { socket } from './socket.ts';
import { closeView, type ViewName, viewOf } from './views.ts';

// A reply can get lost, or come too late, when the server has done what it was asked. The data that are fetched anew
// then tell what became of it. Who waits for just that reply would wait for ever.

/**
 * For what leads on when it is done: succeeds also without a reply, as soon as the data tell that it was done. The
 * answer is then missing; the stores hold what it would have told.
 */
export async function sureOf<T>(request: Promise<T>, isDone: () => boolean): Promise<T | undefined> {
  try {
    return await request;
  } catch (error) {
    if (error !== PARAM_TIMEOUT) throw error;
    if (!isDone()) await socket.caughtUp();
    if (!isDone()) throw error;
    return undefined;
  }
}

/**
 * For a window that is there for one request, and closes when it is done. Without a reply it closes too, as soon as the
 * data are up to date: what lies below it shows what became of the request. So it does when players have closed it and opened it again
 * for the same meanwhile: it would tell how much there was, and ask for as much once more.
 */
export async function closing<T>(window: ViewName, request: T | Promise<T>): Promise<T> {
  const subject = () => {
    const view = viewOf(window);
    return view && subjectOf(view);
  };
  const asked = subject();
  const close = () => {
    const shown = subject();
    if (shown === undefined || shown === asked) closeView(window);
  };
  try {
    const reply = await request;
    close();
    return reply;
  } catch (error) {
    if (error === PARAM_TIMEOUT) {
      await socket.caughtUp();
      close();
    }
    throw error;
  }
}
