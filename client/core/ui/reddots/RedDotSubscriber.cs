namespace Tolvix.Core;

/// <summary>Somebody who shows a red dot, for as long as that component lives.</summary>
public sealed class RedDotSubscriber(Component context, string key, Action<bool> onChanged)
{
    bool isRaisedBefore;

    public string Key => key;

    public bool Value { get; private set; }

    public bool IsValid() => context.Exists() && context.Host.Exists();

    /// <summary>Tells the handler of a change, and always the first time.</summary>
    public void SetValue(bool value, bool forceRaiseChanged = false, bool raiseChange = true)
    {
        var isNews = value != Value || !isRaisedBefore || forceRaiseChanged;
        Value = value;
        if (!isNews || !raiseChange || !IsValid()) return;
        isRaisedBefore = true;
        try
        {
            onChanged(value);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, $"The red dot {key}");
        }
    }
}
