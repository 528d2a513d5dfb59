namespace Client;

/// <summary>The frame of the common panels, with parts that come when they are asked for.</summary>
public partial class UI_Model_EventType_SubView
{
    public void ShowSubPart<TPart>(string template, Action<TPart> fill) where TPart : class =>
        CoreUtils.assetService.LoadAssetAsync<SceneObject>(template, record =>
        {
            if (gameObject.Exists() && record.asset() is SceneObject part)
                fill(part.Copy(m_pl_mes_CanvasGroup.Object).ViewAs<TPart>());
        }, gameObject);
}
