namespace Quendrix;

/// <summary>A task screen whose hint button opens its settings.</summary>
public interface IHasTaskSettings
{
    void SettingsDialog();
}
