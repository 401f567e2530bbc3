// The site record: edited for each deployment, never bundled.
window.siteInfo = {
  acid: -1,
  version: '1.0.0',
  // Stands at the head of the home page while the mall loads.
  name: '拾光小集',
  // The back end's entry. Its query already names the mall; routes are added to it as "&r=".
  apiroot: location.origin + '/api?_mall_id=1',
  id: '1',
  // "mobile", or "wechat" where the front-end is opened inside WeChat. Left out, it means "wechat".
  platform: 'mobile',
  // Map tiles: an address with {z}, {x} and {y}; maps show a plain background without one.
  mapTiles: '',
  // Takes the place of {key} in that address.
  mapKey: '',
  // How the map service wants to be named, as text or HTML.
  mapCredit: '',
}
