import { Service } from '@angular/core';
import { translate } from '@ngx-translate/core';

/** Names of the small buttons in match rows. They are translated once for all rows. */
@Service()
export class MatchTextsService {
  readonly favorite = translate('match.favorite');
  readonly notes = translate('match.notes');
  readonly statistics = translate('match.statistics');
  readonly nowLive = translate('match.now_live');
  readonly bonus = translate('title.bonus_tip');
  readonly allOdds = translate('match.all_odds');
}
