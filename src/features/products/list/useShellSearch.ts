import { useEffect } from 'react';
import { useNavCommand } from '@/core/navigation/navCommands';
import { shellStore, useShellStore } from '@/shell/shellStore';

const { openSearch, closeSearch } = shellStore.getState();

/** Lets the shell's search field filter the screen, and answers what is typed there. */
export function useShellSearch() {
  useNavCommand('catalog.search', openSearch);
  useEffect(() => closeSearch, []);
  return useShellStore(({ isSearchActive, searchQuery }) => (isSearchActive ? searchQuery : ''));
}
