import { Pipe, PipeTransform } from '@angular/core';

/** Results of a period: the feed sends negative numbers while one is not known. */
@Pipe({ name: 'geZero' })
export class GeZeroPipe implements PipeTransform {
  transform(value: number | null | undefined): number | '' {
    return typeof value === 'number' && value >= 0 ? value : '';
  }
}
