namespace Client;

/// <summary>The call to a rally is filled by whoever shows it, so its window has nothing to do.</summary>
public sealed class UI_Common_AggregationMediator(SceneObject go) : WindowMediator<UI_Common_AggregationView>(go);
