namespace Client;

/// <summary>The frame of the common panels, with parts that come when they are asked for.</summary>
public partial class UI_Model_EventType_SubView
{
    private readonly Dictionary<string, object> m_parts = [];

    /// <summary>Loads the part at its first use, and hands it over.</summary>
    public void ShowSubPart<TPart>(string template, Action<TPart> fill) where TPart : class
    {
        if (m_parts.TryGetValue(template, out var known))
        {
            fill((TPart)known);
            return;
        }

        CoreUtils.assetService.Instantiate(template, part =>
        {
            if (m_img_top_PolygonImage.IsMissing() || m_parts.ContainsKey(template))
            {
                CoreUtils.assetService.Destroy(part);
                return;
            }

            part.SetParent(m_pl_mes_CanvasGroup.Object, false);
            m_parts[template] = part.ViewAs<TPart>();
            fill((TPart)m_parts[template]);
        });
    }
}
