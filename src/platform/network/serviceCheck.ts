type ServiceCheck = () => Promise<boolean>;

let check: ServiceCheck = () => Promise.resolve(false);

/** For start-up: tells whether the service answers, and never rejects. */
export function setServiceCheck(isServiceReachable: ServiceCheck) {
  check = isServiceReachable;
}

export const isServiceReachable = () => check();
