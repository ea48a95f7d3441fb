namespace Quendrix;

/// <summary>The letter rows of the on-screen keyboards.</summary>
public static partial class TextUtils
{
    /// <summary>Rows are divided by a line feed; "\b" closes the row that ends with the backspace key.</summary>
    public static string GetKeboardLetters() => Settings.Language switch
    {
        "gb" or "en" => "QWERTYUIOP\b\nASDFGHJKL\nZXCVBNM",
        "es" => "QWERTYUIOP\b\nASDFGHJKLÑÇ\nZXCVBNM",
        "pt" => "QWERTYUIOP\b\nASDFGHJKLÇ\nZXCVBNM",
        "no" => "QWERTYUIOPÅ\b\nASDFGHJKLØÆ\nZXCVBNM",
        "de" or "at" => "QWERTZUIOPÜ\b\nASDFGHJKLÖÄ\nYXCVBNM",
        "hr" => "QWERTZUIOPŠĐŁŽ\b\nASDFGHJKLČĆß\nYXCVBNM",
        "fr" => "ÉÈÇÀ\b\nAZERTYUIOP\nQSDFGHJKLM\nWXCVBN",
        "it" => "Ì\b\nQWERTYUIOPÉÈ\nASDFGHJKLÇÒÀÙ\nZXCVBNM",
        "ro" => "Ă\b\nQWERTYUIOPÎÂĐŁ\nASDFGHJKLȘȚ\nZXCVBNM",
        "cs" => "ĚŠČŘŽÝÁÍÉ\b\nQWERTYUIOPĐ\nASDFGHJKLŁŮ\nZXCVBNM",
        "tr" => "FGĞIODRNHPQW\b\nUİEAÜTKMLYŞX\nJÖVCÇZSB",
        "ru" => "ЙЦУКЕНГШЩЗХЪ\b\nФЫВАПРОЛДЖЭ\nЯЧСМИТЬБЮ",
        "ua" => "ЙЦУКЕНГШЩЗХЇ\b\nФІВАПРОЛДЖЄ\nҐЯЧСМИТЬБЮ",
        "zh" => "手田水口廿卜山戈人心\b\n日尸木火土竹十大中\nＺ難金女月弓",
        _ => "",
    };
}
