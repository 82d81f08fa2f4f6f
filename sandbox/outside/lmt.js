// Takes orders at once. The second script, which draws, finds them here.
const waiting = [];
window.matchTracker ??= Object.assign((...order) => waiting.push(order), { waiting });
load('lmt-widgets.js');
