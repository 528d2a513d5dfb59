/*
 * Writes a page's two texts and hangs its illustration in the frame, destroying the one before
 * when another or none replaces it.
 */
namespace Client;

/// <summary>One page of an illustrated explanation. It owns the illustration that it is given.</summary>
public partial class UI_Item_Introduce_SubView
{
    private SceneObject? m_timelinePrefab;

    public void Show(int titleTextId, int bodyTextId, SceneObject? illustration)
    {
        m_lbl_desc_LanguageText.Set(titleTextId);
        m_lbl_in_LanguageText.Set(bodyTextId);
        UpdateTimeline(illustration);
    }

    public void UpdateTimeline(SceneObject? illustration)
    {
        // The same object given again must survive, as it is placed once more below.
        if (m_timelinePrefab.OrNull() is { } before && before != illustration)
            CoreUtils.assetService.Destroy(before);

        m_timelinePrefab = illustration;
        if (illustration == null)
            return;

        illustration.SetParent(m_pl_position.Object);
        illustration.LocalPosition = Vector3.Zero;
        illustration.LocalScale = Vector3.One;
    }
}
