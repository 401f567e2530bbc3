/*
 * Sample posts by two shops, with the tags that sort them. A post names its shop by mch_id and its
 * tag by the id in postTags, and lists goods by number; nothing here checks these links, so they
 * have to be kept right by hand. The body in text mixes strings with picture descriptions, in
 * reading order.
 */
import type { Story } from './topics'

/** What shops write for those who follow them. */
export interface Post extends Omit<Story, 'tag'> {
  /**
   * Has to agree with the mch_id of the post's tag.
   */
  mch_id: number
  /** Not every post has one. */
  tag?: number
}

/**
 * Ids run on across the shops instead of starting again for each: 1 to 3 belong to shop 1, 4 to
 * shop 2. A new tag needs an unused number, whichever shop it is for.
 */
export const postTags = [
  { id: 1, mch_id: 1, name: '果园日记', color: '#3fa37c' },
  { id: 2, mch_id: 1, name: '怎么吃', color: '#ff7a3d' },
  { id: 3, mch_id: 1, name: '上新', color: '#d9557c' },
  { id: 4, mch_id: 2, name: '工作台', color: '#a0703c' },
]

/**
 * Post 4 has neither a tag nor goods, so code that reads the list must cope with both.
 */
export const posts: Post[] = [
  {
    id: 1, mch_id: 1, tag: 1, layout: 2, read: 3206, goods: [102, 104],
    title: '凌晨五点的草莓地',
    abstract: '露水没干的时候采的草莓最硬实，装箱也不怕碰。今天采了三百斤，全部在路上了。',
    shots: [{ of: '🍓', bg: 'rose' }, { of: '🌱', bg: 'peach' }, { of: '🧺', bg: 'sand' }, { of: '🚚', bg: 'sky' }],
    text: [
      '头灯一照，整垄地都是红的。老周说这两天夜里凉，果子反而甜。',
      { of: '🍓', bg: 'rose', view: 'pair', w: 1404, h: 840 },
      '# 为什么不等天亮',
      '太阳一出来，果子就软了。采下来先在棚里放一小时，散掉地里的热，再装箱。',
      '收到以后别急着洗，吃多少洗多少，能多放两天。',
    ],
  },
  {
    id: 2, mch_id: 1, tag: 2, layout: 1, proportion: 2, read: 1874, goods: [107],
    title: '蜜薯怎么烤才流糖',
    abstract: '不用预热，冷着放进去，一百八十度四十分钟，再焖十分钟。',
    shots: [{ of: '🍠', bg: 'butter' }, { of: ['🍠', '🍯'], bg: 'cream' }],
    text: [
      '挑小个头的，洗净擦干，不要削皮，也不要包锡纸。',
      '# 冷着放进去',
      '从冷到热的那段时间，淀粉正好变成糖。预热好的烤箱会跳过这一步。',
      { of: '🍠', bg: 'butter', w: 1404, h: 840 },
      '四十分钟以后关火，别开门，让它在里面再待十分钟，糖就流出来了。',
    ],
  },
  {
    id: 3, mch_id: 1, tag: 3, layout: 3, read: 962, goods: [105, 207, 104],
    title: '小西瓜开园，一人一个刚刚好',
    abstract: '今年只种了两亩，卖完就等明年。切开不用刀，拿勺子挖。',
    shots: [{ of: '🍉', bg: 'mint' }],
    text: ['两斤上下一个，冰箱门上就放得下。', { of: '🍉', bg: 'mint', w: 1404, h: 840 }, '敲起来声音闷一点的，反而更熟。'],
  },
  {
    id: 4, mch_id: 1, layout: 3, read: 420, goods: [],
    title: '下雨天停采一天',
    abstract: '淋过雨的果子放不住，今天的订单顺延到明天发，多送一小盒。',
    shots: [{ of: '🌧️', bg: 'sky' }],
    text: ['不好意思让大家多等一天。明天一早天晴，五点照常下地。'],
  },
  {
    id: 5, mch_id: 2, tag: 4, layout: 2, read: 688, goods: [303, 306],
    title: '这个月做了十二只篮子',
    abstract: '藤条要泡一夜才听话。编坏的两只留在店里装毛线。',
    shots: [{ of: '🧺', bg: 'sand' }, { of: '🧶', bg: 'cream' }, { of: '🕯️', bg: 'peach' }],
    text: ['一只要四个小时，中间不能停，停了藤条就干了。', { of: '🧺', bg: 'sand', w: 1404, h: 840 }, '想要刻名字的，下单时写在备注里。'],
  },
]
