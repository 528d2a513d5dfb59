namespace Engine;

/// <summary>Tells what a tag stands for.</summary>
internal interface ITemplateSource
{
    MarkupElement? FindStyle(string name);

    MarkupElement? FindTemplate(string name);

    bool IsComponent(string name);
}
