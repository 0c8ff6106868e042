/*
 * Gathers the domain query, the typed address and the actions on the domain for the card and its
 * steps. Connecting, checking and removing all go through one runner, and their failures end in
 * the same error toast.
 */
import { useState } from 'react';
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import {
  useCheckSsl,
  useCustomDomain,
  useRemoveCustomDomain,
  useSetCustomDomain,
  useVerifyDns,
  useVerifyOwnership,
} from './customDomainQueries';
import { type DomainCheck, isVerified } from './domainProgress';

/** People copy the address of their site: "https://www.boldo.cl/" is "www.boldo.cl". */
const hostOf = (typed: string) =>
  typed
    .trim()
    .replace(/^https?:\/\//i, '')
    .replace(/\/.*$/, '');

export function useCustomDomainManagerState() {
  const [input, setInput] = useState('');
  const query = useCustomDomain();
  const setDomain = useSetCustomDomain();
  // The three hooks run on every render, as React demands. Keying them by check lets `look` and
  // `isChecking` pick one by name without calling a hook conditionally.
  const checks = { ownership: useVerifyOwnership(), dns: useVerifyDns(), ssl: useCheckSsl() };
  const removing = useRemoveCustomDomain();
  const { run: begin, isRunning } = useOneAtATime();

  async function connect(domain: string) {
    // A failure throws here, so the typed address stays in the field for another try.
    await setDomain.mutateAsync(domain);
    setInput('');
    addToast({ title: 'Dominio guardado. Verifica la propiedad.', color: 'success' });
  }

  async function look(check: DomainCheck) {
    // A successful request just means that the server looked. Whether the step is done is read
    // from its answer: for 'dns', a status of OWNERSHIP_VERIFIED ranks 1, below the 2 needed, and
    // gives the warning.
    const domain = await checks[check].mutateAsync();
    addToast(
      isVerified(domain, check)
        ? { title: 'Verificado ✓', color: 'success' }
        : { title: 'Aún no detectado — revisa el DNS y reintenta', color: 'warning' },
    );
  }

  async function remove() {
    await removing.mutateAsync();
    addToast({ title: 'Dominio quitado', color: 'success' });
  }

  return {
    query,
    input,
    setInput,
    busy: isRunning,
    isConnecting: setDomain.isPending,
    isRemoving: removing.isPending,
    isChecking: (check: DomainCheck) => checks[check].isPending,
    handleSet() {
      const domain = hostOf(input);
      if (domain) void begin(() => connect(domain)).catch(showErrorToast);
    },
    run: (check: DomainCheck) => void begin(() => look(check)).catch(showErrorToast),
    handleRemove: () => void begin(remove).catch(showErrorToast),
  };
}
