namespace Content;

/// <summary>Draws the frames, panels, buttons and other furniture of the interface.</summary>
internal sealed class KitMaker() : LayeredSpriteMaker("kit");
