import { Pipe, PipeTransform } from '@angular/core';
import { Figure, formatCurrency } from './number-format';

@Pipe({ name: 'currencyFormat' })
export class CurrencyFormatPipe implements PipeTransform {
  transform(amount: Figure, withCurrency = true): string {
    return formatCurrency(amount, withCurrency);
  }
}
