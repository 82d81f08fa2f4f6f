/* What the games without reels share: the money above the scene, and the controls below it. */
import { facts, find, money, playRound, say, showCredit, showNote, Stake } from './game.js';

find('header').insertAdjacentHTML(
  'beforeend',
  '<div class="box"><small id="kind"></small><b id="credit"></b></div>',
);

/** Draws the buttons that change the stake. On a live table they change the value of a chip. */
export function drawStake(caption, steps, index) {
  const button = (id, text, sign) =>
    `<button type="button" class="round" id="${id}" aria-label="${text}">${sign}</button>`;
  find('footer').insertAdjacentHTML(
    'afterbegin',
    `<div class="chooser">${button('less', say('less'), '−')}
      <div class="box"><small>${say(caption)}</small><b id="stake"></b></div>
      ${button('more', say('more'), '+')}</div>`,
  );
  return new Stake(steps, index, (amount) => {
    find('#stake').textContent = money(amount);
  });
}

/** Lets the main button play a round on what the player has chosen. `show` draws how it ends. */
export function playOnTap(choose, show) {
  const stake = drawStake('bet', [10, 20, 50, 100, 200, 500, 1000], 2);
  find('.main').onclick = async ({ currentTarget: button }) => {
    if (button.ariaDisabled === 'true') return;
    // Not `disabled`, which would take the keyboard's focus away.
    button.ariaDisabled = 'true';
    const choice = choose();
    const reply = await playRound(stake.value, choice);
    if (reply.outcome) await show(reply, choice);
    else showNote(reply.message, 6000);
    showCredit(reply.balance);
    button.ariaDisabled = 'false';
  };
}
