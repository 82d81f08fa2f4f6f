// Accepts commands at once and keeps them for the second script, which draws the trackers.
const waiting = [];
window.matchTracker ??= Object.assign((...order) => waiting.push(order), { waiting });
load('lmt-widgets.js');
