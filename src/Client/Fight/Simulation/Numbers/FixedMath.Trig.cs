namespace ZorvGame;

static partial class FixedMath
{
    public static class Trig
    {
        /// <summary>180 degrees.</summary>
        public const long HalfCircle = 180 * One;

        const long RadiansPerDegree = 1143;
        const long DegreesPerRadian = 3754943;

        /// <summary>The exact sine of each degree from 0 to 90, rounded up. The table of CustomMath is too coarse near 90.</summary>
        static ReadOnlySpan<int> TrueSines =>
        [
            0, 1144, 2288, 3430, 4572, 5712, 6851, 7987, 9121, 10253, 11381, 12505, 13626, 14743, 15855, 16962, 18065, 19161, 20252,
            21337, 22415, 23487, 24551, 25607, 26656, 27697, 28730, 29753, 30768, 31773, 32768, 33754, 34729, 35694, 36648, 37590,
            38522, 39441, 40348, 41244, 42126, 42996, 43853, 44696, 45526, 46341, 47143, 47930, 48703, 49461, 50204, 50932, 51644,
            52340, 53020, 53684, 54332, 54964, 55578, 56176, 56756, 57320, 57865, 58394, 58904, 59396, 59871, 60327, 60764, 61184,
            61584, 61966, 62329, 62673, 62998, 63303, 63590, 63857, 64104, 64332, 64541, 64730, 64899, 65048, 65177, 65287, 65377,
            65447, 65497, 65527, 65536,
        ];

        /// <summary>An int argument counts whole degrees.</summary>
        public static long Deg2Rad(int degrees) => degrees * RadiansPerDegree;

        /// <summary>A long argument is a fixed-point number of degrees.</summary>
        public static long Deg2Rad(long degrees) => Mul(degrees, RadiansPerDegree);

        public static long Rad2Deg(long radians) => Mul(radians, DegreesPerRadian);

        public static long CosToSin(long cosine) => Sqrt(One - Mul(cosine, cosine));

        public static long SinToCos(long sine) => CosToSin(sine);

        /// <summary>The arc sine in radians, snapped to the neighbouring whole degree whose table sine is nearer.</summary>
        public static long ASin(long sine)
        {
            if (sine == 0)
                return 0;
            if (Abs(sine) >= One)
                return Sign(sine) * HalfPi;
            var found = TrueSines.BinarySearch((int)Abs(sine));
            var below = found >= 0 ? found : ~found - 1;
            var low = sine > 0 ? below : -below - 1;
            var lowIsNearer = Abs(CustomMath.GetSin(low) - sine) < Abs(CustomMath.GetSin(low + 1) - sine);
            return Deg2Rad(lowIsNearer ? low : low + 1);
        }
    }
}
