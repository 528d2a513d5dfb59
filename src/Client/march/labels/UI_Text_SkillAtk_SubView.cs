namespace Client;

/// <summary>A number that jumps away from a fighter: what a skill has felled or, in its green variant, healed.</summary>
public partial class UI_Text_SkillAtk_SubView
{
    private const float MostAside = 60, MostUp = 50;

    public void SetDes(string text, Vector2 from, float moveTime)
    {
        m_Txt_word_LanguageText.SetVisible(true);
        m_Txt_word_LanguageText.text = text;
        var (up, aside) = (Dice.Range(0, MostUp), Dice.Range(0, MostAside));
        Tween.LocalMove(gameObject, new Vector3(from.X + (Dice.Range(0, 100) <= 50 ? aside : -aside), from.Y + up, 0), moveTime);
        m_Txt_word_Animator.Play("Show", normalizedTime: 0);
    }

    public void RestPos()
    {
        m_Txt_word_LanguageText.SetVisible(false);
        Tween.KillAll(gameObject);
        gameObject.LocalPosition = Vector3.Zero;
    }
}
