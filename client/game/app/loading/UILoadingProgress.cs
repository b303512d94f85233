namespace Tolvix.Game;

/// <summary>A bar with what there is to say beside it. Each part may be missing.</summary>
public class UILoadingProgress : UIResolver
{
    [UIOutlet("Bar", true)] Slider? sliderBar = null;
    [UIOutlet("Hint", true)] Label? textHint = null;
    [UIOutlet("Percent", true)] Label? textProgress = null;
    [UIOutlet("Missing", true)] Label? textDownloadMissingAssets = null;

    public void Reset()
    {
        sliderBar?.Value = 0;
        textHint?.Text = "";
        textProgress?.Text = "";
        textDownloadMissingAssets?.Text = "";
    }

    /// <param name="progress">From 0 to 1.</param>
    public virtual void SetProgress(float progress)
    {
        sliderBar?.Value = progress;
        textProgress?.Text = $"{MathF.Round(progress * 100)}%";
    }

    /// <param name="description">A text key, or the text itself.</param>
    public virtual void SetDescription(string description) => textHint?.Text = LocalizationManager.I?.Get(description) ?? description;

    public void ShowDownloadingMissingAssetInfo(int completed, int total) =>
        textDownloadMissingAssets?.Text = completed == total ? "" : LocalizationManager.I?.Get("START_DOWNLOAD_MISSING_ASSET_COUNT", completed, total) ?? "";
}
