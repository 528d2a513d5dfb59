namespace Client;

/// <summary>An effect under an icon. It is loaded when it is first wanted, and after that only switched.</summary>
/// <param name="childName">Null keeps the template's.</param>
internal sealed class IconEffect(string? childName = null)
{
    private string m_assetName = "";
    private SceneObject? m_effect;
    private bool m_isOn;
    private int m_request;

    /// <summary>Another name replaces the effect; an empty one removes it.</summary>
    public void Show(SceneObject? icon, string assetName, bool isOn = true)
    {
        m_isOn = isOn;
        m_effect.OrNull()?.SetActive(isOn);
        if (!isOn || assetName == m_assetName)
            return;

        Destroy();
        if (icon != null && assetName.Length > 0)
            Load(icon, m_assetName = assetName, m_request);
    }

    public void Destroy()
    {
        CoreUtils.assetService?.Destroy(m_effect.OrNull());
        (m_effect, m_assetName, m_request) = (null, "", m_request + 1);
    }

    private void Load(SceneObject icon, string assetName, int request) => CoreUtils.assetService.Instantiate(assetName, effect =>
    {
        if (request != m_request || icon.IsMissing())
        {
            CoreUtils.assetService.Destroy(effect);
            return;
        }

        (m_effect = effect).SetParent(icon);
        (effect.LocalPosition, effect.LocalScale, effect.Rotation) = (Vector3.Zero, Vector3.One, Quaternion.Identity);
        effect.Name = childName ?? effect.Name;
        effect.SetActive(m_isOn);
    });
}
