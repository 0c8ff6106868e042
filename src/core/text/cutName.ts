import { cutText } from './cutText';

/** As `cutText`, but "Terraza del jardín 12" keeps the number that tells it from its neighbours. */
export function cutName(name: string, maxLength: number): string {
  const whole = name.trim();
  const number = /\s\S*\d\S*$/.exec(whole)?.[0] ?? '';
  const room = maxLength - number.length;
  if (!number || whole.length <= maxLength || room < number.length)
    return cutText(whole, maxLength);
  return cutText(whole.slice(0, -number.length), room) + number;
}
