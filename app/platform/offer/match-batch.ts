import { defer, finalize, map, Observable, share, switchMap, timer } from 'rxjs';
import { LARGEST_BATCH, type PrematchMatch } from './offer-records';

type Request = (codes: string) => Observable<PrematchMatch[]>;

interface Batch {
  codes: Set<number>;
  reply: Observable<Map<number, PrematchMatch>>;
}

/**
 * Puts all matches that are requested at the same moment into one request. The operator reports changes
 * of many matches at once, and then each row on the screen requests its own match.
 */
export class MatchBatch {
  private next: Batch | undefined;

  constructor(private readonly request: Request) {}

  get(matchCode: number): Observable<PrematchMatch | undefined> {
    return defer(() => {
      const batch = this.join(matchCode);
      return batch.reply.pipe(map((matches) => matches.get(matchCode)));
    });
  }

  private join(matchCode: number): Batch {
    if (!this.next || this.next.codes.size >= LARGEST_BATCH) this.next = this.open();
    this.next.codes.add(matchCode);
    return this.next;
  }

  private open(): Batch {
    const codes = new Set<number>();
    const close = () => {
      if (this.next === batch) this.next = undefined;
    };
    const reply = timer(0).pipe(
      switchMap(() => {
        close();
        return this.request([...codes].join());
      }),
      map((matches) => new Map(matches.map((match) => [match.matchCode, match]))),
      finalize(close),
      share(),
    );
    const batch = { codes, reply };
    return batch;
  }
}
