import { Service } from '@angular/core';
import type { IonContent } from '@ionic/angular/ion-content';
import { Observable } from 'rxjs';
import { StateValue } from '../../platform/base/state-value';

/** Keeps how many rows a long list has shown, so that it has the same length when it opens again. */
@Service()
export class ScrolledPositionService {
  private readonly loadStep = new StateValue<number | null>(null);
  private readonly position = new StateValue<number | null>(null);

  /** Stores the step, although its name says "get". */
  getLoadStep(step: number): void {
    this.loadStep.publish(step);
  }

  getLoadStepAsObservable(): Observable<number | null> {
    return this.loadStep.changes;
  }

  async getScrolledPostion(content?: IonContent): Promise<void> {
    const area = await content?.getScrollElement();
    this.position.publish(area?.scrollTop ?? 0);
  }

  getScrolledPostionYAsObservable(): Observable<number | null> {
    return this.position.changes;
  }
}
