const path = require('node:path')
const { getDefaultConfig } = require('expo/metro-config')

const config = getDefaultConfig(__dirname)

// The only setting of its own: it shares our packages.
config.watchFolders = [path.resolve(__dirname, '../../../node_modules')]

module.exports = config
