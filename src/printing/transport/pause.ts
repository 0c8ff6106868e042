/**
 * In the background Android stops the app's timers, except while a service runs a task of the app:
 * printing there has to happen inside that task.
 */
export const pause = (milliseconds: number) =>
  new Promise<void>((resolve) => {
    setTimeout(resolve, milliseconds);
  });
