/*
 * Greets by the hour: night until 6, morning until 12, afternoon until 20, then night again. An
 * empty name leaves the greeting alone.
 */
import { serviceNow } from '@/core/dates/serviceClock';

const greetingAt = (hour: number) => {
  if (hour < 6) return 'Buenas noches';
  if (hour < 12) return 'Buenos días';
  return hour < 20 ? 'Buenas tardes' : 'Buenas noches';
};

/** By the time where the device is. */
export function greet(firstName: string, now = serviceNow()) {
  const greeting = greetingAt(new Date(now).getHours());
  return firstName ? `${greeting}, ${firstName}` : greeting;
}
