#pragma warning disable CS8981 // The names of these records and their members are the keys of the report, which are all lower case.

namespace Client.Presentation.Rendering.Checking;

/// <summary>The effect checker's report.</summary>
sealed record profilerdataeffcet(profilerdataeffcet1 profilerdata, outputdataeffcet[] outputdataeffcet);

/// <summary>The report's header.</summary>
sealed record profilerdataeffcet1(string productname, int resulttype, int svnrevision, string time);

/// <summary>The report's row for one effect.</summary>
sealed record outputdataeffcet(string cname, string prefabname, string timer, averageoverdraw averageoverdraw, maxoverdraw maxoverdraw,
    averagedrawcallcount averagedrawcallcount, maxdrawcallcount maxdrawcallcount, averageparticlecount averageparticlecount,
    maxparticlecount maxparticlecount, string path);

// A row's measurements: each has its value, and a flag that says whether it is above its limit.

sealed record averageoverdraw(string value, string errorflag);

sealed record maxoverdraw(string value, string errorflag);

sealed record averagedrawcallcount(string value, string errorflag);

sealed record maxdrawcallcount(string value, string errorflag);

sealed record averageparticlecount(string value, string errorflag);

sealed record maxparticlecount(string value, string errorflag);
