// Asks the operator for texts and names while the scripts load. The client takes the answers when it stands:
// see early-answers.ts. They are the same for every player, so these requests name none. An address that the
// client does not use, because the operator's configuration says otherwise, costs one small request.
import { createDomainService } from '../app/shell/environment.ts';
import { device, findScreens } from './first-screen.js';

/** In an app, the page itself comes from the phone, which has no answers. */
export const operatorAddress = createDomainService().getAddress();

const isDesktop = device === 'desktop';
const language = document.documentElement.lang;
const images = `images.json?kind=${isDesktop ? 'D' : 'M'}`;
const tiles = `landing-tiles.json?viewType=${isDesktop ? 'DESKTOP' : 'MOBILE'}`;
const sports = `offer/categories/sports?annex=WEB&language=${language}`;
/** The first page of the part to which the address belongs: "start" or "offer", for example. */
const [page] = findScreens(location.pathname.split('/', 3).join('/'));
const names = [
  `translations/${language}.json`,
  'sports.json',
  'offer/definitions',
  'offer/pages?kind=mob',
  ...(page?.dataset.look === 'start' ? [tiles] : []),
  ...(page?.dataset.look === 'offer' ? [sports] : []),
];

function ask(name) {
  const answer = fetch(`${operatorAddress}/${name}`, { headers: { 'Accept-Language': language } });
  // The client asks again for a lost answer.
  answer.catch(() => undefined);
  return answer;
}

const keyOf = (name) => `${language} ${operatorAddress}/${name}`;
const answers = new Map([
  ['configuration', ask('configuration.json')],
  [keyOf(images), ask(images)],
]);
// The banner needs only those two. The others are asked for in a task of their own, because all requests at once
// would hold up a slow phone.
setTimeout(() => names.forEach((name) => answers.set(keyOf(name), ask(name))));
window.earlyAnswers = answers;

/** Reads a copy, because the client reads the answer as well. */
const read = (answer) => answer.then((response) => response.clone().json());

export const readConfiguration = () => read(answers.get('configuration'));
export const readImages = () => read(answers.get(keyOf(images)));
