import type { Group } from '../../engine/components/Group.ts';
import { GameInnerTabPrefab } from '../../ui/tabs/GameInnerTabPrefab.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { FragmentTransaction } from '../../ui/views/FragmentTransaction.ts';
import { startKit } from '../kit.ts';
import { column, label, section } from '../parts.ts';

const NAMES = ['升级', '升星', '突破', '军衔', '属性', '羁绊', '改造'];
const LOCKED = 6;

class Page extends Fragment {
  readonly #text = label('', { size: 32, horizontalCenter: 0, verticalCenter: 0 });

  override onCreateView() {
    super.onCreateView();
    Object.assign(this, { width: '100%', height: '100%' });
    this.addChild(this.#text);
  }

  override open(name: string) {
    this.#text.text = name;
  }
}

export async function show(page: Group) {
  await startKit();
  const rows = column(page);
  const strip = Object.assign(new GameInnerTabPrefab(6), { left: 0, right: 0, height: 64 });
  section(rows, 'A red dot on the second, a lock on the last; more to the right', 64, strip);
  const field = section(rows, 'The page of the tab', 300);
  const note = label('', { size: 18 });
  section(rows, 'Refused', 26, note);

  const pages = new FragmentTransaction({ getContainer: () => field });
  pages.push(NAMES.map((_, id) => id), () => Page);
  strip.setBtnHashData(NAMES.map((name, id) => ({
    name, id, tabBtnData: { isLock: id === LOCKED },
    onButtonClick: (index: number) => {
      pages.show(index, name);
      return index;
    },
  })));
  strip.checkSuccess = (index) => {
    note.text = index === LOCKED ? '通关第 12 章后开放' : '';
    return index !== LOCKED;
  };
  strip.updateReddotTab(1, true);
  strip.onButtonClick(0);

  const wide = Object.assign(new GameInnerTabPrefab(10), { left: 0, right: 0, height: 80 });
  const tabBtnData = { width: 160, height: 66, labSize: 26 };
  section(rows, 'Wide tabs', 80, wide);
  wide.setBtnHashData(['日常', '周常', '成就'].map((name, id) => ({ name, id, tabBtnData })));
  wide.onButtonClick(2);
}
