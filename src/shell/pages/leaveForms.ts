type Form = { isUnsaved: () => boolean; leave: (go: () => void) => void };

const forms = new Set<Form>();

/** Notes a page's form for as long as the page exists, also under others. */
export function noteForm(form: Form) {
  forms.add(form);
  return () => void forms.delete(form);
}

/**
 * For what ends all pages at once, as another branch and the end of a session do: each asks before typed work
 * is lost.
 */
export function leaveForms(go: () => void) {
  const unsaved = [...forms].filter((form) => form.isUnsaved());
  const leave = unsaved.reduceRight((next, form) => () => form.leave(next), go);
  leave();
}
