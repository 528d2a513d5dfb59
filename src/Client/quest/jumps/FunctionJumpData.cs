namespace Client;

/// <summary>Opens a window on a page, which is the row's <c>UIType</c>.</summary>
/// <param name="OpenUiConfig">The row of the jump.</param>
/// <param name="data1">Whatever else the caller has passed.</param>
public sealed record FunctionJumpData(OpenUiDefine OpenUiConfig, object? data1 = null);
