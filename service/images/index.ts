export {
  crestAddress,
  imagesRoutes,
  leagueMarkAddress,
  ownPicture,
  portraitAddress,
  teamColors,
} from './routes'
