namespace Quendrix.Testing;

/// <summary>How the server can fail on request.</summary>
public enum Trouble
{
    None,

    /// <summary>Status 404.</summary>
    NotFound,

    /// <summary>Status 504.</summary>
    GatewayTimeout,

    /// <summary>No answer at all.</summary>
    Silence,

    /// <summary>Half of the content, and then nothing more.</summary>
    Stall,

    /// <summary>Half of the content, and the connection closes.</summary>
    CutOff,

    /// <summary>"Last-Modified" is a day older than it should be.</summary>
    WrongDate,

    /// <summary>Some bytes in the middle are not what they were.</summary>
    Damage,

    /// <summary>The content takes about two seconds.</summary>
    Slow,

    /// <summary>No length, and bytes without end.</summary>
    Endless,
}
