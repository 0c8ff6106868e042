import { isValidElement } from 'react';
import type { DialogOptions } from '@/ui/dialog/Dialog';
import { clearLayers, useLayers } from '@/ui/overlay/layers';
import type { Ask, Choice, Desk, Task } from './desks/Desk';
import { openDesk } from './desks/openDesk';
import { forgetNotices, readAnswer, readNotices } from './notices';

export type AtDesk =
  { do: 'goTo'; task: Task } | { do: 'choose'; choice: Choice } | { do: 'press' } | { do: 'wait' };

/** What the cashier has in sight afterwards. */
export type Seen = {
  /** Nothing once there is nothing left to do. */
  ask: Ask | null;
  /** Whether the press did it. */
  isDone: boolean;
  /** On the sheet and in notices. */
  said: string;
  /** The screen does not work at all. */
  failure?: string;
};

let desk: Desk | undefined;

/** Null where the app was closed since, and shows no desk. */
export async function workAtDesk(action: AtDesk): Promise<Seen | null> {
  if (!desk && action.do !== 'goTo') return null;
  // What is said after a press belongs to it.
  if (action.do !== 'wait') forgetNotices();
  const heard = action.do === 'press' ? readAnswer : readNotices;
  let isDone = false;
  try {
    if (action.do === 'goTo') desk = await openDesk(action.task);
    else if (action.do === 'choose') await desk?.choose?.(action.choice);
    else if (action.do === 'press') isDone = (await desk?.press()) ?? false;
    const problem = isDone ? null : await desk?.problem();
    return {
      ask: (await desk?.ask()) ?? null,
      isDone,
      said: [problem, ...heard(), ...questions()].join(' ').trim(),
    };
  } catch (error) {
    return { ask: null, isDone, said: '', failure: String(error) };
  }
}

/** What somebody has to confirm, which nobody does here. */
function questions() {
  const { layers } = useLayers.getState();
  clearLayers();
  return layers.flatMap(({ node }) =>
    isValidElement<Partial<DialogOptions>>(node) ? [node.props.title, node.props.message] : [],
  );
}
