import { MainData } from '../../boot/MainData.ts';
import { TableReader } from '../../core/tables/TableReader.ts';

const channel = () => Number.parseInt(String(MainData.gameCfg.channel), 10);
const split = (list = '') => String(list).split(';').filter(Boolean);

type ChannelTable = 'weixin_shouquan' | 'weixin_guanzhu' | 'weixin_tianjia' | 'weixin_zhuomian';
/** The row for the channel that the game runs on. */
const rowOf = <Name extends ChannelTable>(table: Name): Tables[Name] | undefined =>
  TableReader.rows(table).find(({ channelid }) => channelid === channel());

/** What each channel rewards. */
export const WeChatConfig = {
  getInitValue: (name: keyof Tables['weixin_init']): string | undefined => TableReader.getInit('weixin_init')[name],
  getShouquanBaseVo: () => rowOf('weixin_shouquan'),
  getGuanzhuBaseVo: () => rowOf('weixin_guanzhu'),
  getTianjiaBaseVo: () => rowOf('weixin_tianjia'),
  getZhuomianBaseVo: () => rowOf('weixin_zhuomian'),
  getTianjiaPics: () => split(rowOf('weixin_tianjia')?.pic),
  getZhuomianPics: () => split(rowOf('weixin_zhuomian')?.pic),
  /** The picture of the title, and that of the description. */
  getTianjiaTitlePics: () => split(rowOf('weixin_tianjia')?.title),
  getZhuomianTitlePics: () => split(rowOf('weixin_zhuomian')?.title),
  getTianjiaTime: () => rowOf('weixin_tianjia')?.time,
  getZhuomianTime: () => rowOf('weixin_zhuomian')?.time,
  getTianjiaIcon: (): string => rowOf('weixin_tianjia')?.icon ?? '',
  getGuanzhuIcon: (): string => rowOf('weixin_guanzhu')?.icon ?? '',
  getZhuomianIcon: (): string => rowOf('weixin_zhuomian')?.icon ?? '',
  getYaoqingBases: () => TableReader.rows('weixin_yaoqing'),
  isShowYaoqing: () => split(WeChatConfig.getInitValue('yaoqingchannelID')).map(Number).includes(channel()),
};
