namespace ZorvGame;

/// <summary>Why a search of CBHAStar failed.</summary>
enum eErrorCode
{
    /// <summary>The search reached its limit.</summary>
    eErrMaxTry,
    eErrCannotFind,

    /// <summary>The target can't be walked.</summary>
    eErrParam,

    /// <summary>Never set.</summary>
    eErrMa,
}
