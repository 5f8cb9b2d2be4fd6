/*
 * Draws a face by picking its colours and shapes from fixed lists, with the seed deciding each
 * pick, while the shirt takes its colours from the team. The parts are painted in the order of the
 * array, so the head covers the top of the neck, and the hair covers the head. A changed list
 * entry alters the portraits that use it.
 */
import { pickBySeed, teamColors } from './colors'

const BACKGROUNDS = ['#CFE3F5', '#F6DDC4', '#D6EBD8', '#E6DAF4', '#F5D3D6', '#D3E8E8', '#F3E6B8']
const SKINS = ['#F3CFB3', '#E3AE87', '#C98B60', '#9C6240', '#6F4229', '#F0BE97']
const HAIRS = ['#1F1A1C', '#3A2A20', '#6B4425', '#A86B32', '#D9AE5F', '#8B8D94', '#7A2E1D']

/** Hairstyles, as SVG paths that fit the head drawn below. */
const HAIRSTYLES = [
  'M15 20c-1-8 3-12 9-12s10 4 9 12c-1-4-3-6-5-6-4 1-7 1-9 0-2 1-3 3-4 6z',
  'M15 19c-2-9 4-13 11-12 6 0 9 5 7 12-1-4-4-6-8-6s-8 2-10 6z',
  'M14 31c-2-14-1-23 10-23s12 9 10 23h-3c2-8 1-13-1-16-4 1-8 0-10-2-3 3-4 9-3 18z',
  'M14 20c-3-3-1-6 1-7 0-4 4-6 7-5 3-3 8-1 9 2 4 1 5 6 3 10-1-3-2-5-4-6-4 1-8 1-11 0-3 1-4 3-5 6z',
  'M16 17c0-5 3-8 8-8s8 3 8 8c-2-3-5-4-8-4s-6 1-8 4z',
  'M15 20c-1-7 2-10 5-11 0-4 8-4 8 0 3 1 6 4 5 11-1-4-4-6-9-6s-8 2-9 6z',
]
/**
 * Painted before the hairstyle, which covers the beard where they overlap.
 */
const BEARDS = ['', '', '', 'M16 21c0 9 4 12 8 12s8-3 8-12c-1 4-4 5-8 5s-7-1-8-5z']

/** Draws head and shoulders on a round background. */
export function drawPortrait(seed: string, team_id = seed): string {
  const choose = <Item>(from: readonly Item[], aspect: string) => pickBySeed(from, seed, aspect)
  // For portraits/p7-1001.svg, drawPicture passes the seed p7 and the team 1001. Without the
  // second part, the seed itself decides the colours.
  const { primary, accent } = teamColors(team_id)
  const skin = choose(SKINS, 'skin')
  // Picked once, so that beard and hairstyle match.
  const hair = choose(HAIRS, 'hair')
  return [
    `<circle cx="24" cy="24" r="24" fill="${choose(BACKGROUNDS, 'ground')}"/>`,
    `<path d="M7.5 41.4C9 35 16 33 24 33s15 2 16.5 8.4a24 24 0 0 1-33 0z" fill="${primary}"/>`,
    `<path d="M18 33.3c1 5 11 5 12 0" fill="none" stroke="${accent}" stroke-width="2"/>`,
    `<path d="M20 27h8v6c0 4-8 4-8 0z" fill="${skin}"/>`,
    '<path d="M20 29c2 3 6 3 8 0v2c-2 3-6 3-8 0z" fill="#000" fill-opacity=".15"/>',
    `<ellipse cx="24" cy="21" rx="8" ry="10" fill="${skin}"/>`,
    `<path d="${choose(BEARDS, 'beard')}" fill="${hair}"/>`,
    `<path d="${choose(HAIRSTYLES, 'cut')}" fill="${hair}"/>`,
    '<path d="M20.8 20.5v1M27.2 20.5v1" stroke="#1F1A1C" stroke-width="1.8" stroke-linecap="round"/>',
    '<path d="M21.5 26c1.5 1.3 3.5 1.3 5 0" fill="none" stroke="#1F1A1C" stroke-opacity=".6" stroke-width="1.2" stroke-linecap="round"/>',
  ].join('')
}
