import { useEffect, useEffectEvent } from 'react';
import { create } from 'zustand';

type CommandHandler = () => void;

type CommandRegistry = {
  readonly handlers: Readonly<Record<string, CommandHandler>>;
  readonly register: (id: string, handler: CommandHandler) => void;
  readonly unregister: (id: string) => void;
};

/** What the open screens let the shell do to them, like opening the cart. */
export const useCommandRegistryStore = create<CommandRegistry>()((set) => ({
  handlers: {},
  register: (id, handler) => set(({ handlers }) => ({ handlers: { ...handlers, [id]: handler } })),
  unregister: (id) =>
    set(({ handlers: { [id]: _removed, ...handlers } }) => ({
      handlers,
    })),
}));

export function runNavCommand(id: string) {
  useCommandRegistryStore.getState().handlers[id]?.();
}

export const isNavCommandAvailable = (id: string) =>
  id in useCommandRegistryStore.getState().handlers;

/** Offers a command to the shell for as long as the calling screen exists. */
export function useNavCommand(id: string, handler: CommandHandler) {
  const runLatest = useEffectEvent(handler);
  useEffect(() => {
    const command = () => runLatest();
    useCommandRegistryStore.getState().register(id, command);
    return () => {
      // During a transition the next screen may already have taken over the command.
      const { handlers, unregister } = useCommandRegistryStore.getState();
      if (handlers[id] === command) unregister(id);
    };
  }, [id]);
}
