import { Location } from '@angular/common';
import {
  Component,
  ComponentRef,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  OnInit,
  Service,
  ViewContainerRef,
} from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { Subject } from 'rxjs';
import { carryFocus } from '../../shared/focus/focus-guide';
import { isCoverEntry } from '../../shared/links/cover-entry.service';
import { isWayBack } from './is-way-back';
import { PageNotices } from './page-notices';

interface View {
  ref: ComponentRef<unknown>;
  /** Address under which the kit finds this page when the player goes back. */
  url: string;
}

/** The private part of the kit's stack that this directive corrects. */
interface Stack {
  views: View[];
  activeView?: View;
  getExistingView(route: ActivatedRoute): View | undefined;
  setActive(entering: View): Promise<unknown>;
}

/** The private part of the kit's outlet. */
interface Outlet {
  stackCtrl: Stack;
  outletContent: ViewContainerRef;
}

/** Stands before the pages of an outlet and is removed before them. */
@Component({ selector: 'tq-first-to-go', template: '' })
class FirstToGoComponent {}

/**
 * Tells when the address changes. Angular's `Location` holds its first listener as long as it has others, so it
 * would hold the first page of the visit too, if that one listened itself.
 */
@Service()
class AddressChanges extends Subject<void> {
  constructor() {
    super();
    inject(Location).onUrlChange(() => this.next());
  }
}

const elementOf = ({ ref }: View) => ref.location.nativeElement as HTMLElement;

@Directive({ selector: 'ion-router-outlet' })
export class PageStackDirective implements OnInit {
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly outlet = inject(IonRouterOutlet, { self: true }) as unknown as Outlet;
  private readonly notices = new PageNotices(
    inject<ElementRef<Element>>(ElementRef).nativeElement,
    () => this.outlet.stackCtrl.activeView && elementOf(this.outlet.stackCtrl.activeView),
  );

  constructor() {
    const stack = this.outlet.stackCtrl;
    this.tellLayoutsApart(stack);
    this.sharePages(stack);
    this.keepPagesOfHistory(stack);
    this.followAddress(stack);
    this.carryFocus(stack);
  }

  ngOnInit(): void {
    this.tellRemovedPages();
  }

  /**
   * The kit finds the screens of a stack by their address. All layouts have the same address (the
   * language), so the kit would show every page in the layout that was opened first.
   */
  private tellLayoutsApart(stack: Stack): void {
    const findByAddress = stack.getExistingView;
    stack.getExistingView = (route) => {
      const views = stack.views.filter(({ ref }) => ref.componentType === route.component);
      return findByAddress.call(Object.create(stack, { views: { value: views } }) as Stack, route);
    };
  }

  /**
   * Some pages serve several addresses. When the address changes, such a page stays
   * and shows something else.
   */
  private sharePages(stack: Stack): void {
    const findByAddress = stack.getExistingView;
    stack.getExistingView = (route) => {
      const found = findByAddress.call(stack, route);
      if (found || !route.snapshot.data['sharesPage']) return found;
      const view = stack.views.find(({ ref }) => ref.componentType === route.component);
      if (view) view.url = this.router.url.split('?')[0];
      return view;
    };
  }

  /**
   * For the router, each step through the browser's history replaces the current page, and the kit then
   * removes the last page of its stack. Here the stack gets a copy of that page, which the kit removes
   * instead. So going back and forward finds the pages as they were.
   */
  private keepPagesOfHistory(stack: Stack): void {
    const setActive = stack.setActive;
    stack.setActive = (entering) => {
      const last = stack.views.at(-1);
      if (last && this.router.currentNavigation()?.trigger === 'popstate') stack.views.push(last);
      return setActive.call(stack, entering);
    };
  }

  /** Angular removes the pages of an outlet in their order, and before the outlet itself. */
  private tellRemovedPages(): void {
    const first = this.outlet.outletContent.createComponent(FirstToGoComponent, { index: 0 });
    first.onDestroy(() => this.notices.leaveAll());
  }

  private carryFocus(stack: Stack): void {
    const setActive = stack.setActive;
    stack.setActive = async (entering) => {
      const leaving = stack.activeView && elementOf(stack.activeView);
      const arrive = carryFocus(leaving, elementOf(entering));
      const change = await setActive.call(stack, entering);
      arrive(isWayBack(this.router));
      return change;
    };
  }

  /**
   * A choice in the offer tree changes the address without a navigation. The page in the stack takes over
   * the new address, so that going back finds this page.
   */
  private followAddress(stack: Stack): void {
    const readPath = () => this.location.path().split('?')[0];
    let path = readPath();
    let undo: (() => void) | undefined;
    const changes = inject(AddressChanges).subscribe(() => {
      if (isCoverEntry(this.location)) return;
      const [view, former] = [stack.activeView, path];
      path = readPath();
      undo = undefined;
      if (view?.url !== former || this.router.currentNavigation()) return;
      view.url = path;
      undo = () => (view.url = former);
    });
    // Going back or forward changes the address in the same way, before its navigation begins. This
    // listener is called right after it and undoes the change.
    const steps = this.location.subscribe(() => undo?.());
    inject(DestroyRef).onDestroy(() => {
      changes.unsubscribe();
      steps.unsubscribe();
    });
  }
}

/**
 * The outlet for stacked pages: pages that the player has left stay alive, and going
 * back shows them again.
 */
export const PageStack = [IonRouterOutlet, PageStackDirective] as const;
