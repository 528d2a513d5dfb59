using Engine.UI;

namespace Client;

/// <summary>Shows the template of a picture as large as its holder allows. Of two requests the newer wins.</summary>
public sealed class BuildingPicture : Component
{
    [NotCopied]
    private SceneObject? m_shown;

    [NotCopied]
    private string? m_asset;

    /// <summary>Replaces the holder's last picture, unless it is the same.</summary>
    /// <param name="holder">Its rectangle is the room that the picture has.</param>
    /// <param name="asset">The template.</param>
    /// <param name="loaded">The template itself, if it is at hand: the picture is then there after the call.</param>
    public static void Show(SceneObject holder, string asset, SceneObject? loaded = null) =>
        holder.GetOrAdd<BuildingPicture>().Replace(asset, loaded);

    /// <summary>A type of building as it looks in the player's city.</summary>
    public static void Show(RectTransform holder, EnumCityBuildingType type) =>
        Show(holder.Object, Proxy<CityBuildingProxy>().GetImgIdByType(type));

    private void Replace(string asset, SceneObject? loaded)
    {
        if (asset == m_asset)
            return;

        CoreUtils.assetService.Destroy(m_shown.OrNull());
        m_asset = asset;
        if (loaded != null)
            Place(CoreUtils.assetService.Instantiate(loaded), asset);
        else if (asset != "")
            CoreUtils.assetService.Instantiate(asset, picture => Place(picture, asset));
    }

    private void Place(SceneObject picture, string asset)
    {
        if (this.IsMissing() || asset != m_asset || m_shown.Exists() || picture.Rect() is not { } rect)
        {
            CoreUtils.assetService.Destroy(picture);
            return;
        }

        var (room, size) = (Object.Rect()!.Rect, rect.Rect);
        var scale = MathF.Min(room.Width / size.Width, room.Height / size.Height);
        picture.SetParent(Object, false);
        picture.SiblingIndex = 0;
        (picture.LocalScale, picture.LocalPosition) = (new Vector3(scale), new Vector3(room.Center - (size.Center * scale), 0));
        m_shown = picture;
    }
}
