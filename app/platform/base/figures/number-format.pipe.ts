import { Pipe, PipeTransform } from '@angular/core';
import { Figure, formatNumber } from './number-format';

@Pipe({ name: 'numberFormat' })
export class NumberFormatPipe implements PipeTransform {
  transform(figure: Figure, decimals = 2, group?: string, decimal?: string): string {
    return formatNumber(figure, decimals, group, decimal);
  }
}
