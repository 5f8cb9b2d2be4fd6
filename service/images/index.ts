export {
  assertOwnPicture,
  crestUrl,
  imagesRoutes,
  leagueLogoUrl,
  portraitUrl,
  teamColors,
} from './routes'
