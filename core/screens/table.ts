export interface PageSettings {
  title: string
  /** The frame draws a bar with the title and a back control above the page. */
  hasBar?: boolean
  /** Pulling the page down runs its pull-down hook. */
  enablePullDownRefresh?: boolean
  /** Pixels from the page's end at which its reach-bottom hook runs. */
  onReachBottomDistance?: number
  /** Only the page's own areas scroll. */
  disableScroll?: boolean
}

/**
 * Every route with its title. A screen's file lies at its route: "/pages/cats/cats" is pages/cats/cats.vue.
 *
 * A back end's records lead to these, with such a query:
 * - /pages/goods/goods?id=, /pages/goods/list?cat_id= or ?coupon_id=
 * - /pages/index/index?page_id=, a page of decoration blocks, and /pages/topic/topic?id=
 * - /pages/order/index/index?status=, from 0 for all to 5 for after-sale, and /pages/order/order-detail/order-detail?id=
 * - /pages/coupon/details/details?id=, /pages/article/article-detail/article-detail?id=
 * - /plugins/mch/shop/shop?mch_id=, /pages/web/web?url= with the address encoded
 */
const routes = `
/pages/index/index
/pages/rules/index 规则
/pages/foot/index/index
/pages/foot/summary/summary
/pages/coupon/list/list
/pages/coupon/details/details
/pages/coupon/details/details-no-share
/pages/coupon/give/give 优惠券中心
/pages/coupon/index/index
/pages/binding/binding 绑定手机号
/pages/cats/cats 分类
/pages/card/index/index
/pages/card/details/details 卡券详情
/pages/card/details/details-no-share 卡券详情
/pages/card/clerk/clerk 核销卡券
/pages/card/give/give
/pages/balance/recharge
/pages/balance/balance 余额记录
/pages/balance/detail 交易详情
/pages/balance/password 设置密码
/pages/balance/forget 忘记密码
/pages/topic/list 专题列表
/pages/topic/topic
/pages/goods/list 商品列表
/pages/goods/goods 商品详情
/pages/goods/goods-form
/pages/member/index/index
/pages/member/upgrade/upgrade 升级会员
/pages/member/detail/detail 会员特权说明
/pages/user-center/user-center
/pages/user-center/integral-detail/integral-detail
/pages/address/address 收货地址
/pages/address/address-edit 编辑地址
/pages/share/index/index
/pages/share/add/add 分销商申请
/pages/share/cash/cash 申请提现
/pages/share/money/money 分销佣金
/pages/share/order/order 分销订单
/pages/share/cash-detail/cash-detail 提现明细
/pages/share/team/team 我的团队
/pages/share/qrcode/qrcode 推广二维码
/pages/share/level/level 升级条件
/pages/order-submit/order-submit 结算
/pages/order-submit/address-pick 选择地址
/pages/order-submit/store-pick 选择门店
/pages/order-submit/pay-result 提交完成
/pages/order-submit/map 配送范围
/pages/order-submit/vip-card 结算
/pages/order-submit/gift 填写地址
/pages/poster/goods 生成商品海报
/pages/poster/poster 海报
/pages/goods-edit/goods-cat/goods-cat 编辑商品分类
/pages/goods-edit/cat-setting/cat-setting 分类管理
/pages/goods-edit/cat-edit/cat-edit
/plugins/pond/index/index 九宫格抽奖
/plugins/pond/prize/prize 中奖记录
/plugins/scratch/index/index 刮刮卡
/plugins/scratch/prize/prize 中奖记录
/plugins/bonus/index/index 团队分红
/plugins/bonus/about/about 说明
/plugins/bonus/cash/cash 申请提现
/plugins/bonus/cash-detail/cash-detail 提现明细
/plugins/bonus/order/order 分红订单
/plugins/bonus/memeber/memeber 队员
/plugins/bonus/statics/statics 分红统计
/plugins/region/index/index 区域代理
/plugins/region/update/update 区域代理
/plugins/region/cash/cash 申请提现
/plugins/region/bonus/bonus 代理分红
/plugins/region/cash-detail/cash-detail 提现明细
/plugins/region/about/about 代理升级说明
/plugins/stock/index/index 股东分红
/plugins/stock/update/update 股东升级
/plugins/stock/cash/cash 申请提现
/plugins/stock/bonus/bonus 股东分红
/plugins/stock/cash-detail/cash-detail 提现明细
/plugins/stock/balance/balance 结算明细
/plugins/lottery/index/index
/plugins/lottery/detail/detail 详情
/plugins/lottery/goods/goods 商品详情
/plugins/lottery/lucky-code/lucky-code 幸运码
/plugins/lottery/prize/prize
/plugins/lottery/qrcode/qrcode 客服
/plugins/check_in/index/index
/plugins/fxhb/detail/detail 拆红包
/plugins/scan_code/index/index 当面付
/plugins/scan_code/index/coupon 选择优惠券
/plugins/integral_mall/index/index
/plugins/integral_mall/goods/goods 商品详情
/plugins/integral_mall/coupon/coupon 兑换优惠券
/plugins/integral_mall/exchange/exchange 我的兑换
/plugins/clerk/index/index
/plugins/clerk/statics/statics 核销统计
/plugins/clerk/order/order
/plugins/clerk/detail/detail
/pages/app_admin/index/index
/pages/app_admin/order-message/order-message 订单消息
/pages/app_admin/order/order 订单管理
/pages/app_admin/change-add/change-add 修改地址
/pages/app_admin/express/express 快递信息
/pages/app_admin/send/send 物流信息
/pages/app_admin/order-detail/order-detail 订单详情
/pages/app_admin/user/user 用户管理
/pages/app_admin/goods/goods 商品管理
/pages/app_admin/add-goods/add-goods 添加商品
/pages/app_admin/goods-attr/goods-attr 商品规格
/pages/app_admin/goods-attr-edit/goods-attr-edit 规格值编辑
/pages/app_admin/goods-attr-info/goods-attr-info 规格明细
/pages/app_admin/goods-detail/goods-detail 商品图文描述
/pages/app_admin/goods-card/goods-card 卡券
/pages/app_admin/goods-coupon/goods-coupon 优惠券
/pages/app_admin/comment-detail/comment-detail 评论详情
/pages/app_admin/comment/comment 评论管理
/pages/app_admin/setting/setting 商城设置
/pages/app_admin/cash/cash 提现申请
/pages/app_admin/review-message/review-message 审核消息
/pages/app_admin/mch-detail/mch-detail 详情
/pages/app_admin/payment-code/payment-code 收款码
/pages/app_admin/region-detail/region-detail 代理申请详情
/pages/app_admin/community-detail/community-detail 团长申请详情
/pages/app_admin/open-time/open-time 设置时间段
/pages/app_admin/clerk/clerk 选择核销员
/plugins/mch/apply/apply
/plugins/mch/cat/cat 店铺分类
/plugins/mch/goods/goods 商品详情
/plugins/mch/list/list 好店推荐
/plugins/mch/shop/shop 店铺首页
/plugins/mch/shop/summary 店铺印象
/plugins/mch/shop/goods 全部商品
/plugins/mch/shop/weitao 店铺微淘
/plugins/mch/shop/weitao-detail 微淘详情
/plugins/mch/summary/summary 店铺简介
/plugins/mch/mch/login/login 商家登录
/plugins/mch/mch/myshop/myshop
/plugins/mch/mch/account/account 资产
/plugins/mch/mch/account-log/account-log 交易记录
/plugins/mch/mch/settle-detail/settle-detail
/plugins/mch/mch/cash-log/cash-log 提现记录
/plugins/mch/mch/cash/cash 提现申请
/plugins/mch/mch/count/count 数据统计
/plugins/mch/mch/config/config 店铺管理
/plugins/mch/mch/password/password 修改密码
/plugins/mch/mch/web-login/web-login 登录网页端
/plugins/mch/mch/qrcode/qrcode 店铺二维码
/plugins/mch/mch/goods/goods 商品管理
/plugins/mch/mch/add-goods/add-goods 添加商品
/plugins/mch/mch/goods-detail/goods-detail 商品详情图
/plugins/mch/mch/order/order 订单管理
/plugins/mch/mch/order-detail/order-detail 订单详情
/plugins/mch/mch/send/send 发货
/plugins/mch/mch/express/express 快递信息
/plugins/mch/mch/change-add/change-add 修改地址
/plugins/mch/mch/goods-attr/goods-attr 商品规格
/plugins/mch/mch/goods-attr-edit/goods-attr-edit 规格值编辑
/plugins/mch/mch/goods-attr-info/goods-attr-info 规格明细
/plugins/mch/mch/open-time/open-time 设置时间段
/plugins/book/index/index 预约首页
/plugins/book/goods/goods 商品详情
/plugins/book/reservationList/reservationList 我的预约
/plugins/miaosha/goods/goods 秒杀详情
/plugins/miaosha/advance/advance 秒杀首页
/plugins/vip_card/index/index
/plugins/vip_card/buy/buy 购买超级会员卡
/plugins/vip_card/rights/rights 超级会员卡权益
/pages/order/index/index 我的订单
/pages/order/search/search 订单搜索
/pages/order/order-detail/order-detail 订单详情
/pages/order/express-detail/express-detail 物流详情
/pages/order/refund/refund
/pages/order/refund/select-refund-type 选择售后类型
/pages/order/refund/order-refund
/pages/order/refund/index 售后列表
/pages/order/refund-detail/refund-detail 订单售后
/pages/order/clerk/clerk 订单核销
/pages/order/appraise/appraise 订单评价
/pages/order/appraise-finish/index 评价完成
/pages/order/express-list/express-list 物流列表
/pages/order/city-map/city-map 查看位置
/plugins/advance/index/index 预售首页
/plugins/advance/detail/detail 预售详情
/plugins/advance/order/order 预售订单
/plugins/advance/search/search 预售搜索
/plugins/advance/order-detail/order-detail 订单详情
/plugins/quick_share/index/index 素材中心
/plugins/gift/index/index 送礼物
/plugins/gift/goods/goods 商品详情
/plugins/gift/list/list 商品
/plugins/gift/share/share 送礼物
/plugins/gift/order/order 送礼物
/plugins/gift/address/address 填写地址
/plugins/gift/detail/detail 礼物详情
/plugins/gift/receive/receive 送礼物
/plugins/gift/search/search 搜索
/plugins/pick/index/index N元任选
/plugins/pick/pond/pond 凑单池
/plugins/pick/detail/detail 商品详情
/plugins/pick/search/search 搜索
/plugins/composition/index/index
/plugins/composition/search/search 搜索
/plugins/composition/detail/detail
/plugins/community/apply/apply 申请团长
/plugins/community/index/index 团购活动
/plugins/community/detail/detail 团购活动
/plugins/community/record/record 活动数据
/plugins/community/order/order 订单
/plugins/community/order-detail/order-detail 订单详情
/plugins/community/me/me 我的
/plugins/community/poster/poster 生成活动海报
/plugins/community/profit/profit 我的利润
/plugins/community/profit-cash/profit-cash 利润提现
/plugins/community/cash/cash 申请提现
/plugins/community/cash-detail/cash-detail 提现明细
/plugins/community/clerk/clerk 提货核销
/plugins/community/activity/activity 团购活动
/plugins/community/list/list 社区团购
/plugins/community/captain/captain 团长
/plugins/community/goods/goods 商品详情
/plugins/community/recruit/recruit
/pages/quick-shop/quick-shop 快速购买
/pages/favorite/favorite
/pages/cart/cart 购物车
/pages/article/article-list/article-list
/pages/article/article-detail/article-detail
/pages/store/store 门店列表
/pages/store/detail 店铺详情
/pages/search/search 搜索页
/pages/video/video
/pages/web/web 网页
/pages/comments/comments 全部评价
/pages/disabled/disabled 商城禁用
/pages/template-msg/template-msg 模板消息测试
/plugins/flash_sale/index/index 限时抢购
/plugins/flash_sale/goods/goods 限时抢购
/plugins/weekly_buy/index/index 周期购
/plugins/weekly_buy/goods/goods 商品详情
/plugins/weekly_buy/send/send 发货信息
/plugins/weekly_buy/time/time 配送日期
/plugins/exchange/index/index 兑换中心
/plugins/exchange/detail/detail 礼品详情
/plugins/exchange/list/list 礼品卡中心
/plugins/exchange/goods/goods 礼品卡详情
/plugins/exchange/gift/gift 购买详情
/plugins/wholesale/index/index 商品批发
/plugins/wholesale/goods/goods 商品详情
/pages/full_reduce/index/index 满减
/pages/full_reduce/search/search 满减
/plugins/pt/index/index 拼团首页
/plugins/pt/order/order 我的拼团
/plugins/pt/detail/detail 拼团详情
/plugins/pt/goods/goods 商品详情
/plugins/bargain/index/index 砍价
/plugins/bargain/goods/goods 商品详情
/plugins/bargain/order-list/order-list 我的砍价
/plugins/bargain/activity/activity 砍价
/plugins/teller/index/index 付款码
/plugins/teller/result/result 支付成功
/plugins/fission/index/index 红包墙
/plugins/fission/log/log 红包记录
/plugins/diy/list/list 提交记录
/plugins/diy/detail/detail
/plugins/diy/form-success
/pages/registered/index 注册
/pages/registered/sign 登录
/pages/registered/setting 账号与安全
/pages/registered/password 修改登入密码
/pages/registered/nickname 修改昵称
/pages/registered/authentication 身份验证
/pages/registered/verify-phone 新手机号验证
/pages/registered/placard 支付提示
/pages/registered/forget 忘记密码
/preview-image
/choose-location
/open-location
/scan-code 扫一扫
`

const special: Record<string, Partial<PageSettings>> = {
  '/pages/cats/cats': { onReachBottomDistance: 600 },
  '/pages/goods/list': { onReachBottomDistance: 80 },
  '/pages/order-submit/order-submit': { hasBar: true },
  '/plugins/pt/detail/detail': { hasBar: true },
  '/plugins/pt/goods/goods': { enablePullDownRefresh: true },
  '/plugins/miaosha/advance/advance': { disableScroll: true },
}

export const pageTable = new Map<string, PageSettings>(
  routes
    .trim()
    .split('\n')
    .map((line) => {
      const [route, title = ''] = line.split(' ')
      return [route, { title, ...special[route] }]
    }),
)
