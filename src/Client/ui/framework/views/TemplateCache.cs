namespace Client;

/// <summary>Loads templates once and keeps them, for objects that must appear inside the call that asks for them.</summary>
internal sealed class TemplateCache
{
    private readonly Dictionary<string, SceneObject> m_templates = [];

    /// <summary>Calls back once: inside the call if the template is there, and with null if it cannot be loaded.</summary>
    public void Load(string name, Action<SceneObject?> loaded)
    {
        if (m_templates.TryGetValue(name, out var known))
            loaded(known);
        else if (string.IsNullOrWhiteSpace(name))
            loaded(Keep(name, null));
        else
            CoreUtils.assetService.LoadAssetAsync<SceneObject>(name, asset => loaded(Keep(name, asset.asset() as SceneObject)));
    }

    public void Clear() => m_templates.Clear();

    private SceneObject? Keep(string name, SceneObject? template)
    {
        if (template == null)
            Log.Error($"load prefab fail:{name}");
        else
            m_templates[name] = template;
        return template;
    }
}
