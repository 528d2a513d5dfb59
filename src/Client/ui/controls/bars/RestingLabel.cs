namespace Client;

/// <summary>A label in a field that stands in for the field's own text until the player types: a count with its separators.</summary>
public sealed class RestingLabel : Component
{
    private GameInput? m_field;
    private LanguageText? m_label;

    protected override void OnStart() => (m_field, m_label) = (Object.Parent?.Get<GameInput>(), Get<LanguageText>());

    protected override void OnLateUpdate()
    {
        if (m_field?.textComponent is { } typed && m_label != null)
            (typed.Enabled, m_label.Enabled) = (m_field.isFocused, !m_field.isFocused);
    }
}
