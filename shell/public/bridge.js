// The phone project sets window.phoneBridge here; shell/bridge.ts says what it must offer.
