import { View } from 'react-native';

/** Stands where the app's own buttons would be, on screens that offer none of them. */
export const NoHeaderActions = () => <View style={{ width: 42 }} />;
