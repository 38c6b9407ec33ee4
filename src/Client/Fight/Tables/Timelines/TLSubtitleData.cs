/*
 * Holds one subtitle row; its frame span comes from a cell of two numbers, which RegionCell checks
 * and turns into FrameRegion.
 */
using static ZorvGame.eAllCSV;

namespace ZorvGame;

sealed class TLSubtitleData
{
    [Column(0)] public int TimelineID;
    [Column(1)] public int Index;
    public SubtitleTimeRegion FrameRegion;
    [Column(3)] public string Subtitle = "";            // shown when the text id has no text
    [Column(4, Names = eAC_CsvSoundCfg)] public int Voice;
    [Column(5, Names = eAC_CsvTextInfoCfg)] public int TextID;

    [Column(2, Cell.Range, Name = nameof(FrameRegion))]
    int[] RegionCell
    {
        set
        {
            // With any other count than two, FrameRegion keeps its default of 0 to 0.
            if (value is not [var start, var end])
            {
                TableLog.Error($"timeline字幕表中行数据有问题 timelineId:{TimelineID} index:{Index}");
                return;
            }
            FrameRegion = new SubtitleTimeRegion(start, end);
            // A reversed pair is reported but kept: 90 and 30 give StartFrame 90 and EndFrame 30.
            if (end < start) TableLog.Error($"timeline字幕表中行数据有问题 endRegion比StartRegion小 timelineId:{TimelineID} index:{Index}");
        }
    }
}
