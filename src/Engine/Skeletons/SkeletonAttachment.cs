namespace Engine;

/// <summary>A picture as it sits on a bone.</summary>
internal sealed class SkeletonAttachment
{
    public SkeletonAttachment(SkeletonFile.Attachment file, Sprite? sprite)
    {
        Sprite = sprite;
        Tint = Color.Parse(file.Color).ToVector();
        if (sprite is null)
            return;

        var size = new Vector2(file.Width ?? sprite.Size.X, file.Height ?? sprite.Size.Y);
        ToBone = Matrix3x2.CreateTranslation(-sprite.Pivot) * Matrix3x2.CreateScale(size) * file.ToPose().ToMatrix();
    }

    public Sprite? Sprite { get; }

    public Vector4 Tint { get; }

    /// <summary>Takes the unit square to the picture's place on the bone.</summary>
    public Matrix3x2 ToBone { get; }
}
