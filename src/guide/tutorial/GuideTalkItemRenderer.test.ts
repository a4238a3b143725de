import { expect, test } from 'vitest';
import { login } from '../../../standin/login.ts';
import { GuideConfig } from './GuideConfig.ts';
import { GuideTalkItemRenderer } from './GuideTalkItemRenderer.ts';

test('lines end where the voice rests, and no word is left alone', async () => {
  await login();
  const talk = new GuideTalkItemRenderer('skins.GuideTalkItemRendererSkin');
  const said = {
    "首次选<font color='#ffd45f'>阵营</font>免费，招募要用高级招募令。": ['首次选阵营免费，', '招募要用高级招募令。'],
    "每过一关，<font color='#ffd45f'>挂机收益</font>就高一截。": ['每过一关，', '挂机收益就高一截。'],
    "一键穿戴最好的装备。": ['一键穿戴最好的装备。'],
    "阵容就位，挑战！": ['阵容就位，挑战！'],
    "四个<font color='#ffd45f'>阵营</font>都想派人加入你的部队。": ['四个阵营都想派人', '加入你的部队。'],
  };
  const lines = Object.keys(said).map((text) => {
    talk.show({ ...GuideConfig.getGuideData(1)!, talk: text });
    return talk.labDesc.lines.map(({ elements }) => elements.map((one) => one.text).join(''));
  });
  expect(lines).toEqual(Object.values(said));
});
