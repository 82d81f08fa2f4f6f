import { signal } from '@angular/core';
import type { OfferCategory } from '../../platform/offer/offer-records';

type NodeSource = Pick<
  OfferCategory,
  'type' | 'id' | 'url' | 'imgUrl' | 'name' | 'count' | 'children'
>;

/**
 * A sport, league group or league of the offer tree. Trees, lists and pages use the same object, so when
 * one of them opens it, it is open in all.
 */
export class OfferNode {
  readonly type: OfferCategory['type'];
  /** Sport key, or the number of the league or league group as text. */
  readonly id: string;
  /** Key of the sport to which a league or league group belongs. */
  readonly url: string;
  /** Image id of a group's flag; a league's "order#group name#group id#flag image id". */
  readonly imgUrl: string;
  private readonly nameText = signal('');
  private readonly matchCount = signal(0);
  private readonly childNodes = signal<OfferNode[]>([]);
  private readonly isExpanded = signal(false);

  constructor({ type, id, url, imgUrl, name, count, children = [] }: NodeSource) {
    this.type = type;
    this.id = id;
    this.url = url;
    this.imgUrl = imgUrl;
    this.name = name;
    this.count = count;
    this.children = children.map((child) => new OfferNode(child));
  }

  /** Empty for the leagues without a group. */
  get name(): string {
    return this.nameText();
  }
  set name(name: string) {
    this.nameText.set(name);
  }

  /** Number of matches that pass the time filter. */
  get count(): number {
    return this.matchCount();
  }
  set count(count: number) {
    this.matchCount.set(count);
  }

  /** Empty until a component has loaded the level below. */
  get children(): OfferNode[] {
    return this.childNodes();
  }
  set children(children: OfferNode[]) {
    this.childNodes.set(children);
  }

  get expanded(): boolean {
    return this.isExpanded();
  }
  set expanded(expanded: boolean) {
    this.isExpanded.set(expanded);
  }
}
