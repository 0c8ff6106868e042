/** What decides whether newer code fits an installed package. */
module.exports = {
  // A new version alone changes nothing that the code could miss: tills of the last one go on getting updates.
  sourceSkips: ['ExpoConfigVersions', 'PackageJsonAndroidAndIosScriptsIfNotContainRun'],
};
