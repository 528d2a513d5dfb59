namespace Content;

/// <summary>Draws the sparks, flames, signs and marks of effects.</summary>
internal sealed class EffectSpriteMaker() : LayeredSpriteMaker("effects");
