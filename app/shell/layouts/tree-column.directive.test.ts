import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { PinOfferTreeService } from '../../shared/offer-tree/pin-offer-tree.service';
import { TreeColumnDirective } from './tree-column.directive';

@Component({
  selector: 'tq-frame',
  template: '<div tqTreeColumn></div>',
  imports: [TreeColumnDirective],
})
class FrameComponent {}

it('a pinned tree opens a moment after the pointer has come, any other stays open', async () => {
  const fixture = TestBed.createComponent(FrameComponent);
  const column = (fixture.nativeElement as HTMLElement).querySelector('div')!;
  const pinOfferTreeService = TestBed.inject(PinOfferTreeService);
  const isOpenAfter = async (type: string) => {
    column.dispatchEvent(new Event(type));
    await fixture.whenStable();
    return column.classList.contains('expanded');
  };

  expect(await isOpenAfter('mouseenter')).toBe(true);
  expect(await isOpenAfter('mouseleave')).toBe(true);
  pinOfferTreeService.updatePinnedTree(true);
  // Just pinned, the tree becomes narrow at once although the pointer is over it: it opens when the
  // pointer enters it again.
  expect(await isOpenAfter('mousemove')).toBe(false);
  expect(await isOpenAfter('mouseenter')).toBe(false);
  await vi.waitUntil(() => column.classList.contains('expanded'));
  expect(await isOpenAfter('mouseleave')).toBe(false);

  expect(await isOpenAfter('mouseenter')).toBe(false);
  fixture.destroy();
  await new Promise((resolve) => setTimeout(resolve, 300));
  expect(pinOfferTreeService.showAll(), 'with the column gone').toBe(false);
});
