using System.Globalization;

namespace Client;

/// <summary>Names the provinces: from near by a tip as the view enters one, from afar by labels on the map.</summary>
internal sealed class ProvinceNames
{
    private const string LabelTemplate = "ProvinceNameTextBar_lod4";

    private List<SceneObject>? m_labels;
    private string? m_announced;

    /// <summary>The zooms between which the tip is shown.</summary>
    public (float Min, float Max) TipRange { get; set; }

    public void Announce(float x, float z, float dxf)
    {
        if (dxf <= TipRange.Min || dxf >= TipRange.Max)
        {
            m_announced = null;
            return;
        }

        if (TerrainManager.Instance?.GetMapProvinceName(x, z) is not { Length: > 0 } name || name == m_announced)
            return;

        Log.Info(m_announced = name);
        if (TextOf(name) is { } text)
            Tip.CreateTip(text, Tip.TipStyle.City).Show();
    }

    public void ShowLabels(bool show, SceneObject? root)
    {
        if (!show)
        {
            m_labels?.ForEach(label => CoreUtils.assetService?.Destroy(label.OrNull()));
            m_labels = null;
        }
        else if (m_labels == null)
        {
            m_labels = [];
            foreach (var province in TerrainManager.Instance?.GetMapProvinceNameStruct() ?? [])
                Load(province, m_labels, root);
        }
    }

    private static string? TextOf(string name) => int.TryParse(name, CultureInfo.InvariantCulture, out var id) ? Text(id) : null;

    private void Load(ProvinceName province, List<SceneObject> labels, SceneObject? root) =>
        CoreUtils.assetService.Instantiate(LabelTemplate, label =>
        {
            if (labels != m_labels)
            {
                CoreUtils.assetService.Destroy(label);
                return;
            }

            foreach (var line in label.GetAllInChildren<WorldText>())
                line.text = $"<b>{TextOf(province.m_province_name) ?? province.m_province_name}</b>";
            label.SetParent(root);
            label.Position = province.m_pos;
            labels.Add(label);
        });
}
