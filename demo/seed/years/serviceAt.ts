import type { Service } from '../../engine/service';

/** The service as it was then: what its flows write down bears that time. */
export const serviceAt = (service: Service, instant: Date | string): Service => {
  const then = new Date(instant);
  const clock = { ...service.clock, now: () => then, iso: () => then.toISOString() };
  return { ...service, clock };
};
