import { Redirect } from 'expo-router';

/** An address that no screen has, such as an old link, leads to where the person starts. */
export default function UnknownRoute() {
  return <Redirect href="/" />;
}
