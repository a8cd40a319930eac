#pragma once
#include "kit/Workshop.h"

namespace bundle {

/// Makes images/events/NAME.jpg of each assets/events/NAME.svg: a drawing of 600 x 600 like a creature's,
/// whose ground lies near y = 545. Two tags, each on a line of its own, bring in what is drawn elsewhere:
///
///     <backdrop of="stair-hall" left="300"/>
///         the piece of a scene (assets/scenes) that starts so far from its left edge
///     <figure of="folk" x="90" y="545" size="1" looks="right" with="hare cap" colours="fur=hide coat=plum"/>
///         a drawing of assets/creatures with its feet there; `with` names parts that are hidden otherwise,
///         `without` those that go. The drawing says which colours it leaves open: "folk" wants both of
///         these. The lantern stays at the upper left, whichever way the figure looks.
void makeEvents(Workshop& workshop);

} // namespace bundle
