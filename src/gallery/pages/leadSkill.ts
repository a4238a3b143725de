import { SkillDetailView } from '../../battle/presentation/SkillDetailView.ts';
import { ReferenceWave } from '../../battle/simulation/referenceWave.ts';
import { parse } from '../../core/parseTables.ts';
import { TableReader } from '../../core/TableReader.ts';
import { gunzip } from '../../engine/codecs.ts';
import { resources } from '../../engine/resources.ts';
import { App } from '../../framework/App.ts';
import { startKit } from '../kit.ts';

/** A skill of the lead character, cooling down. */
export async function show() {
  await startKit();
  new ReferenceWave();
  const bundle = new TextDecoder().decode(gunzip(await resources.load('config_bz')));
  TableReader.setData(parse(JSON.parse(bundle)));
  App.ViewMgr.open(SkillDetailView, 101);
}
