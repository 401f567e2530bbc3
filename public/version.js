// The front-end's version, sent with every request.
window.version = '4.5.14'
