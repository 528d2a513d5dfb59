using Engine.UI;

namespace Client;

/// <summary>Draws a sticker: a still picture, or a figure that moves.</summary>
internal static class StickerPicture
{
    /// <param name="picture">For a still one.</param>
    /// <param name="figure">For one that moves.</param>
    /// <param name="sticker">Null hides both.</param>
    public static void Show(PolygonImage picture, SkeletonGraphic figure, ChatEmojiDefine? sticker)
    {
        var moves = sticker?.spine.Length > 0;
        picture.SetVisible(sticker != null && !moves);
        figure.SetVisible(moves);
        if (moves)
            ClientUtils.LoadSkeleton(figure, sticker!.spine);
        else if (sticker != null)
            ClientUtils.LoadSprite(picture, sticker.imgPath);
    }
}
