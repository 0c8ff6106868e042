/*
 * Lets a newcomer from Google finish signing up by creating a business or joining one with a code.
 * The fields live here, while the profile and both requests live in `useGoogleOnboarding`. Both
 * ways share one pending flag and one error, so starting either locks both forms, and the error
 * stands above the two cards.
 */
import { Redirect } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, Card, Screen, ScreenHeader, Text, TextField } from '@/ui';
import { colors, space } from '@/ui/tokens';
import { useGoogleOnboarding } from './useGoogleOnboarding';

const MIN_NAME_LENGTH = 2;
/**
 * Used twice: as the limit of the field and as the exact length that a code must have to be sent.
 */
const CODE_LENGTH = 8;
/** What is typed is sent with the button below it. */
const ROOM_FOR_THE_BUTTON = 80;

export function GoogleOnboardingScreen() {
  const onboarding = useGoogleOnboarding();
  const [name, setName] = useState('');
  const [code, setCode] = useState('');
  // The profile is taken in an effect, so the first render can't know yet whether there is one.
  // Redirecting at this point would send everybody back to the login.
  if (onboarding.hasToken === undefined) return null;
  // Without a profile there is nobody to sign up, as when the screen is opened directly and not
  // from the Google sign-in.
  if (!onboarding.hasToken) return <Redirect href="/(auth)/login" />;

  const { isPending, error, createBusiness, joinByCode } = onboarding;
  const canCreate = name.trim().length >= MIN_NAME_LENGTH && !isPending;
  // The field's limit counts spaces but this check doesn't: a space followed by seven characters
  // fills the field, yet trims to 7 and leaves the button disabled.
  const canJoin = code.trim().length === CODE_LENGTH && !isPending;
  // The keyboard's go key calls this too and knows nothing of the button's `disabled`, so the
  // condition is checked again here. The name is passed as typed, and the hook trims it.
  const create = () => {
    if (canCreate) createBusiness(name);
  };
  const join = () => {
    if (canJoin) joinByCode(code);
  };
  return (
    <Screen reserveDock={false} keyboardFocusClearance={ROOM_FOR_THE_BUTTON}>
      <View style={styles.column}>
        <View>
          <ScreenHeader title="Casi listo" />
          <Text tone="muted">
            Tu cuenta de Google es nueva. Creá tu negocio o unite a uno con un código.
          </Text>
        </View>
        {error && (
          <Text variant="caption" tone="danger" role="alert">
            {error}
          </Text>
        )}
        <Card style={styles.card}>
          <Heading
            title="Crear un negocio"
            text="Empezá desde cero. Podés ajustar los datos después."
          />
          <TextField
            label="Nombre del negocio"
            placeholder="Mi Local"
            value={name}
            onChangeText={setName}
            editable={!isPending}
            autoCapitalize="words"
            returnKeyType="go"
            onSubmitEditing={create}
          />
          <Button
            title="Crear negocio"
            loading={isPending}
            disabled={!canCreate}
            onPress={create}
          />
        </Card>
        <Divider />
        <Card style={styles.card}>
          <Heading
            title="Unirme a un negocio"
            text="Con el código de invitación que te dio tu administrador."
          />
          <TextField
            label="Código de invitación"
            placeholder="MESA4K7P"
            value={code}
            onChangeText={setCode}
            maxLength={CODE_LENGTH}
            editable={!isPending}
            autoCapitalize="characters"
            autoCorrect={false}
            autoComplete="off"
            returnKeyType="go"
            onSubmitEditing={join}
          />
          <Button
            title="Unirme"
            variant="secondary"
            loading={isPending}
            disabled={!canJoin}
            onPress={join}
          />
        </Card>
      </View>
    </Screen>
  );
}

/**
 * Level 2 places the title of each card below that of the screen for screen readers.
 */
const Heading = ({ title, text }: { title: string; text: string }) => (
  <View style={styles.heading}>
    <Text variant="subtitle" role="heading" aria-level={2}>
      {title}
    </Text>
    <Text variant="caption" tone="muted">
      {text}
    </Text>
  </View>
);

/**
 * The two lines share the remaining width equally, which keeps the "o" in the middle.
 */
const Divider = () => (
  <View style={styles.divider}>
    <View style={styles.line} />
    <Text variant="label" tone="faint">
      o
    </Text>
    <View style={styles.line} />
  </View>
);

const styles = StyleSheet.create({
  column: { alignSelf: 'center', width: '100%', maxWidth: 480, gap: space.lg },
  card: { gap: space.lg },
  heading: { gap: space.xs },
  divider: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  line: { flex: 1, height: 1, backgroundColor: colors.border },
});
