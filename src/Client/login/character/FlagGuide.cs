/*
 * Keeps the finger effects that point at flags, hidden until Show. PointAt asks for an effect and
 * Keep receives it, perhaps after Show or Dismiss, so the two flags carry the state over to late
 * arrivals. Dismiss is final: a later Show or PointAt does nothing.
 */
namespace Client;

/// <summary>The fingers that point a new player to the flags, until he taps one.</summary>
internal sealed class FlagGuide(CreateCharView view)
{
    private const string FingerEffect = "UI_10009";

    private readonly List<SceneObject> m_fingers = [];
    private bool m_isShown;
    private bool m_isDismissed;

    public void PointAt(CreateCharFlagItemView flag)
    {
        if (!m_isDismissed)
            ClientUtils.UIAddEffect(FingerEffect, flag.m_pl_finderUIPos.Object, Keep);
    }

    public void Show()
    {
        if (m_isDismissed)
            return;

        m_isShown = true;
        view.m_pl_guideEffectBox.SetVisible(true);
        m_fingers.ForEach(finger => finger.SetActive(true));
        AudioManager.Instance.PlaySound(AudioEvent.UIArshow);
    }

    public void Dismiss()
    {
        if (m_isDismissed)
            return;

        m_isDismissed = true;
        view.m_pl_guideEffectBox.SetVisible(false);
        m_fingers.ForEach(finger => CoreUtils.assetService.Destroy(finger));
        AudioManager.Instance.StopSound(AudioEvent.UIWelcomDaybgm);
    }

    private void Keep(SceneObject finger)
    {
        m_fingers.Add(finger);
        finger.SetActive(m_isShown);
        // An effect asked for before the first tap may arrive after it, when Dismiss has already
        // been through the list.
        if (m_isDismissed)
            CoreUtils.assetService.Destroy(finger);
    }
}
