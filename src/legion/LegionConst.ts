import { rankColours, rankGrounds, rankSources } from '../ui/popups/rankLooks.ts';
import { LegionMemberOperation, LegionPost } from './LegionDefine.ts';

const { NULL, APPOINT, DISMISS, EXIT, IMPEACH, KICK } = LegionMemberOperation;

/** Pictures, places and texts of the legion's screens. */
export const LegionConst = {
  /** Of the first three legions. */
  bgSources: rankGrounds,
  rankSources,
  rankNameColors: rankColours,
  /** By job, from the leader's on. */
  jobSources: ['jt_fonts_tz_png', 'jt_fonts_ftz_png', 'jt_fonts_ty_png'],
  /** Width of the bar of the daily support. */
  grpWidth: 470,
  supportSources: ['jt_img_zyk_png', 'jt_img_zyk1_png', 'jt_img_zyk2_png'],
  memberBtnLab: { [NULL]: '', [APPOINT]: '1356', [DISMISS]: '1357', [EXIT]: '1358', [IMPEACH]: '1359', [KICK]: '1360' } as Readonly<Record<number, string>>,
  memberAppointBtnIcon: {
    [LegionPost.NULL]: '', [LegionPost.LEADER]: 'jt_btn_tz_png', [LegionPost.DEPUTY_LEADER]: 'jt_btn_ftz_png',
    [LegionPost.MEMBER]: 'jt_btn_ty_png',
  } as Readonly<Record<number, string>>,
  /** Research: x by its column, height of a row, and widths of the lines by how many columns they cross. */
  posXArr: [40, 2, 81, 158, 237, 314, 393, 471],
  posY: 215,
  wConstDatas: { 0: { wd: 8 }, 1: { wd: 85 }, 2: { wd: 162 }, 3: { wd: 242 }, 4: { wd: 242 }, 5: { wd: 242 } },
} as const;
