/** Runs as soon as people have before them what is being drawn now. Answers how to call it off. */
export function onceDrawn(run: () => void) {
  // The first one comes right before it is drawn, which takes a busy tablet longer than a second tap.
  let frame = requestAnimationFrame(() => {
    frame = requestAnimationFrame(run);
  });
  return () => cancelAnimationFrame(frame);
}
