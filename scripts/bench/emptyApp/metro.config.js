const path = require('node:path')
const { getDefaultConfig } = require('expo/metro-config')

const config = getDefaultConfig(__dirname)

// The packages are in the `node_modules` of the whole project.
config.watchFolders = [path.resolve(__dirname, '../../../node_modules')]

module.exports = config
