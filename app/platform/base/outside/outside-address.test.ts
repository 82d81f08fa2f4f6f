import { openableAddress, pageAddress } from './outside-address';

it.each([
  { address: 'https://example.com/a?b=c', opens: true, frames: true },
  { address: 'HTTP://example.com', opens: true, frames: true },
  { address: '/static/rules.pdf', opens: true, frames: true },
  { address: 'mailto:help@example.com', opens: true, frames: false },
  { address: 'tel:0800123456', opens: true, frames: false },
  { address: 'market://details?id=app', opens: true, frames: false },
  { address: 'itms-apps://itunes.apple.com/app/id1', opens: true, frames: false },
  { address: 'javascript:alert(1)', opens: false, frames: false },
  { address: ' java\nscript:alert(1)', opens: false, frames: false },
  { address: 'data:text/html,<script>alert(1)</script>', opens: false, frames: false },
  { address: 'intent://scan#Intent;end', opens: false, frames: false },
  { address: '', opens: false, frames: false },
])('"$address" opens: $opens, frames: $frames', ({ address, opens, frames }) => {
  expect(openableAddress(address) !== null).toBe(opens);
  expect(pageAddress(address) !== null).toBe(frames);
});
