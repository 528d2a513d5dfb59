namespace Engine.Tests;

/// <summary>A drawable that submits whatever a test tells it to.</summary>
internal sealed class Submitter(Action<DrawList> submit) : Drawable
{
    protected internal override void Submit(DrawList list) => submit(list);
}
