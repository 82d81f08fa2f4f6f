import { contentPageName, nameGame } from './content-page-name';

it.each([
  { address: '/sr/rezultati', name: 'cb-rezultati' },
  { address: '/sr/ponuda/fudbal/S?type=top', name: 'cb-ponuda-fudbal-S?type=top' },
  { address: '/sr', name: 'cb-home-sr' },
  { address: '/sr/lobby-game/nova/7/lucky-joker', isGame: true, name: 'cb-lobby-game' },
])('the text for $address is called "$name"', ({ address, isGame = false, name }) => {
  expect(contentPageName(address, 'sr', isGame)).toBe(name);
});

it('fills in the name of a game once, and never as markup', () => {
  const address = '/sr/lobby-game/<b>/7/lucky-red-joker?lobby=live';
  expect(nameGame('$name od $provider ($id), $id', 'sr', address)).toBe(
    'Lucky Red Joker  od &#60;b&#62; (7), $id',
  );
});
