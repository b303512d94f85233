namespace Tolvix.Core;

/// <summary>Questions and notices that stand before everything else, one after the other.</summary>
public interface IAlerts
{
    bool IsOpen { get; }

    AsyncAction<AlertButton> ShowAlert(string title, string message, params AlertButton[] commands);

    /// <summary>With text keys.</summary>
    AsyncAction<AlertButton> ShowAlert_LOC(string titleKey, string messageKey, params AlertButton[] commands);

    /// <summary>A choice between two buttons with words of their own, <see cref="AlertButton.PositiveCustom"/> and <see cref="AlertButton.NegativeCustom"/>.</summary>
    AsyncAction<AlertButton> ShowChoice_LOC(string titleKey, string messageKey, string positiveKey, string negativeKey);
}

/// <summary>Short lines that come and go by themselves.</summary>
public interface IToasts
{
    void Show(string text, float seconds = UIToast.UsualSeconds);

    /// <summary>With a text key.</summary>
    void Show_LOC(string key, float seconds = UIToast.UsualSeconds);
}
