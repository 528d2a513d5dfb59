/*
 * Keeps a label's emoji pictures and mark frames in a pool of child images. While the mesh is
 * built, ModifyQuads sets the use index to 0, and PlaceFrames and PlaceEmoji only record names,
 * places and colours. Before drawing, ApplyImages turns these records into images, loads what they
 * do not hold yet and hides the rest. Recording must be finished by then, because the use index
 * tells which entries are wanted.
 */
using Engine.Typography;
using Engine.UI;

namespace Client;

// Emoji and the frames of marks are pooled child images: placed while the mesh is built, shown just before the frame is drawn.
public partial class LinkImageText
{
    private const string m_markImageKey = "ui_frame[pl_com_005_4x]";
    private const float EmojiIndent = 3;

    /// <summary>Copied with the label, so that a copy owns the images that were copied with it.</summary>
    [Copied]
    private List<ImageInfo> m_imagesPool = [];

    private int m_imagePoolUseIndex;
    /// <summary>
    /// Goes up with every ApplyImages, so that a sprite asked for by an earlier pass can be told
    /// from one of the latest.
    /// </summary>
    private long m_refreshIndex;
    private ImageRefreshProcess m_imageRefreshProcess;

    private enum ImageRefreshProcess
    {
        None,
        RebuildMesh,
    }

    public void ClearImagePool()
    {
        m_imagePoolUseIndex = 0;
        m_imageRefreshProcess = ImageRefreshProcess.None;
    }

    private void PlaceEmoji(TextLayout layout)
    {
        if (!m_supportEmoji)
            return;

        var size = layout.FontSize;
        for (var i = 0; i < layout.VisibleCount; i++)
        {
            // The index counts characters of the text without markup, because GetOutputText gives
            // the map that same text.
            if (layout.Text[i] != EmojiMap.EMJSPACE || m_emojiMap.GetEmojiKeyOfIndex(i) is not { } key)
                continue;
            // With Left 10 and a font size of 20 the centre is at 10 + 3 + 10 = 23.
            var center = new Vector2(layout.Characters[i].Left + EmojiIndent + size / 2, layout.Lines[layout.LineOf(i)].Middle);
            GetImageInfo(key, center, new Vector2(size), Color.White);
        }
    }

    private void PlaceFrames(TextLayout layout, MarkInfo mark)
    {
        using var lease = PooledList.Rent<Rect>(out var boxes);
        layout.GetBoxes(mark.startIndex, mark.endIndex, boxes);
        // The frame takes its width from the box but its height from the font: size 20 gives 22.
        foreach (var box in boxes)
            GetImageInfo(m_markImageKey, box.Center, new Vector2(box.Width, layout.FontSize + 2), mark.FrameColor ?? Color.White);
    }

    /// <summary>Adds a picture to those that are drawn next.</summary>
    private void GetImageInfo(string imageName, Vector2 position, Vector2 size, Color color)
    {
        if (m_imagePoolUseIndex == m_imagesPool.Count)
            m_imagesPool.Add(new ImageInfo());
        var info = m_imagesPool[m_imagePoolUseIndex++];
        (info.imageName, info.LocalPos, info.SizeDelta, info.Color) = (imageName, position, size, color);
    }

    private void ApplyImages()
    {
        m_refreshIndex++;
        for (var i = 0; i < m_imagePoolUseIndex; i++)
        {
            var info = m_imagesPool[i];
            if (info.Image.IsMissing())
                (info.Image, info.ShownName) = (GetNewImage("Image"), null);
            Place(info.Image, info.LocalPos, info.SizeDelta, info.Color);
            // An image that still holds another picture stays hidden until the right one arrives,
            // instead of showing the old one here.
            info.Image.Enabled = info.ShownName == info.imageName;
            if (!info.Image.Enabled)
                LoadSprite(info);
        }

        // Has to come before ClearImagePool, since an index of 0 would hide the images just
        // placed.
        HideImagesFrom(m_imagePoolUseIndex);
        ClearImagePool();
    }

    private void LoadSprite(ImageInfo info)
    {
        // An emoji registered without a sprite ends here too: Show ignores null, and the image
        // stays hidden.
        if (s_emojiSpriteDic.TryGetValue(info.imageName, out var emoji))
        {
            info.Show(emoji);
            return;
        }

        // A later pass raises m_refreshIndex, and this load is then ignored, as its entry may
        // stand for another picture by that time.
        var refresh = m_refreshIndex;
        CoreUtils.assetService?.LoadAssetAsync<Sprite>(info.imageName, asset =>
        {
            if (asset.asset() is Sprite sprite && refresh == m_refreshIndex && IsRunning)
                info.Show(sprite);
        }, Object);
    }

    private void HideImagesFrom(int index)
    {
        for (; index < m_imagesPool.Count; index++)
            m_imagesPool[index].Image.OrNull()?.Enabled = false;
    }

    private Image GetNewImage(string name)
    {
        var image = new SceneObject(name, Object) { Layer = Object.Layer }.Add<Image>();
        image.RaycastTarget = false;
        image.Type = ImageType.Sliced;
        return image;
    }

    /// <summary>Anchored at the label's pivot, a child's position is one of the text layout.</summary>
    private void Place(Image image, Vector2 center, Vector2 size, Color color)
    {
        image.RectTransform.Set(RectTransform.Pivot, RectTransform.Pivot, center, size);
        // The alphas multiply, so that pictures fade with the label: 0.5 and 0.5 give 0.25.
        image.Color = color.WithAlpha(color.A * Color.A);
    }

    [Serializable]
    private sealed class ImageInfo
    {
        public Image? Image;
        public Vector2 LocalPos;
        public Vector2 SizeDelta;
        public Color Color;

        /// <summary>A sprite's name or an emoji's key.</summary>
        public string imageName = "";

        /// <summary>The name of what the image holds now.</summary>
        public string? ShownName;

        public void Show(Sprite? sprite)
        {
            if (sprite == null || Image.IsMissing())
                return;
            // Lets the next ApplyImages find a match and skip the load.
            ShownName = imageName;
            Image.Sprite = sprite;
            Image.Enabled = true;
        }
    }
}
