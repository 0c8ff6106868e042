/*
 * Shows an account's businesses and the ways into one, with all state and actions coming from a
 * single useBusinesses call that is handed down to the parts. One of three views is chosen in
 * order: a pending second factor, then a missing profile, then the full page. On the page, the
 * profile row, the phone card, the list and the panel share the busy flag or the same state
 * object, so an action in one can hold back the others.
 */
import { StyleSheet, View } from 'react-native';
import type { AccountProfile } from '@/core/api/accountApi';
import { Spinner, Text } from '@/ui';
import { authColors, radius, space } from '@/ui/tokens';
import { EntryChallenge } from '../EntryChallenge';
import { AuthErrorBox } from '../kit/AuthErrorBox';
import { AuthLink } from '../kit/AuthLink';
import { AuthSecondaryButton } from '../kit/AuthSecondaryButton';
import { AuthShell } from '../kit/AuthShell';
import { authStyles } from '../kit/authStyles';
import { PhoneCard } from '../kit/PhoneCard';
import { BusinessPanel } from './components/BusinessPanel';
import { BusinessRow } from './components/BusinessRow';
import { ProfileRow } from './components/ProfileRow';
import { type BusinessesState, useBusinesses } from './useBusinesses';

export function BusinessesScreen({ initialCode }: { initialCode?: string }) {
  // Called once, here, and passed on: a second call further down would have its own panel, fields
  // and pending flags.
  const state = useBusinesses(initialCode);
  const { mfaChallenge } = state.entry;
  const profile = state.me.data;
  // Checked before the profile, so the challenge takes over the whole screen even when the list is
  // already loaded.
  if (mfaChallenge) {
    return (
      <AuthShell>
        <EntryChallenge entry={state.entry} challenge={mfaChallenge} />
      </AuthShell>
    );
  }
  // The error counts only while there is no profile. With one at hand, a later failed reading
  // leaves the page standing.
  if (!profile) {
    return (
      <AuthShell>
        {state.me.isError ? <LoadFailure state={state} /> : <Spinner color={authColors.accent} />}
      </AuthShell>
    );
  }
  return (
    <AuthShell brand={false}>
      <View style={styles.sections}>
        <ProfileRow account={profile.account} disabled={state.busy} onSignOut={state.signOut} />
        {state.needsPhone && <PhoneCard state={state} />}
        <Businesses state={state} businesses={profile.businesses} />
        <BusinessPanel state={state} hasBusinesses={profile.businesses.length > 0} />
      </View>
    </AuthShell>
  );
}

function LoadFailure({ state: { me, signOut } }: { state: BusinessesState }) {
  // The error may be missing or carry no status, hence the empty object and the optional field.
  const { status } = (me.error ?? {}) as { status?: number };
  // A status of 503 puts the blame on the service. An error without a status counts as 0, as when
  // no response came at all, and points to the connection.
  const cause = (status ?? 0) >= 500 ? 'Algo falló de nuestro lado.' : 'Revisa tu conexión.';
  return (
    <View style={authStyles.body}>
      <AuthErrorBox message={`No pudimos traer tu cuenta. ${cause}`} />
      <AuthSecondaryButton label="Reintentar" onPress={() => void me.refetch()} />
      <AuthLink label="Cerrar sesión" muted onPress={signOut} />
    </View>
  );
}

type BusinessesProps = { state: BusinessesState; businesses: AccountProfile['businesses'] };

/**
 * Just the row whose tenantId matches enteringTenantId is marked as entering, while busy disables
 * them all, so a second business can't be pressed during an entry. The error of a failed entry
 * stands below the whole list.
 */
function Businesses({ state, businesses }: BusinessesProps) {
  return (
    <View style={styles.list}>
      <Text variant="label" role="heading" aria-level={2} style={{ color: authColors.textLabel }}>
        Tus negocios
      </Text>
      {businesses.map((business) => (
        <BusinessRow
          key={business.tenantId}
          business={business}
          entering={state.enteringTenantId === business.tenantId}
          disabled={state.busy}
          onPress={() => state.enter(business.tenantId)}
        />
      ))}
      {businesses.length === 0 && (
        <Text variant="caption" style={styles.notice}>
          Todavía no estás en ningún negocio. Crea el tuyo o únete con el código que te dieron.
        </Text>
      )}
      <AuthErrorBox message={state.enterError} pending={state.busy} />
    </View>
  );
}

const styles = StyleSheet.create({
  sections: { gap: space.xl },
  list: { gap: space.sm },
  notice: {
    padding: space.lg,
    lineHeight: 20,
    borderRadius: radius.md,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: authColors.divider,
    color: authColors.textMuted,
  },
});
