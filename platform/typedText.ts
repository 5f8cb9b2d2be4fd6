/** A phone can't tell, so it counts as typed. */
export const hasTyped = () => true
