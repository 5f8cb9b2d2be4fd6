export {
  crestAddress,
  imagesRoutes,
  leagueMarkAddress,
  portraitAddress,
  teamColors,
} from './routes'
