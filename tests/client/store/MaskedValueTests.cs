/*
 * Compares the masked value types with the plain values they stand for, in arithmetic, comparison
 * and their unset state. It also pins the output of ByteProtect and Checksum, which other data
 * depend on: LocalDatabase's files are scrambled with the former. The tests share no state and can
 * run in any order.
 */
using System.Security.Cryptography;
using System.Text;

namespace Tolvix.Tests;

public sealed class MaskedValueTests
{
    enum Kind { First, Second }

    enum Small : byte { One }

    [Fact]
    public void The_scrambler_never_changes()
    {
        var all = Enumerable.Range(0, 256).Select(value => (byte)value).ToArray();
        var scrambled = ByteProtect.EncryptBytes(all);
        // One digest over all 256 byte values. If it changes, files that were already saved can no
        // longer be read.
        Assert.Equal("66d22ef8646939a5de8e4ff26d8c6783", Convert.ToHexStringLower(MD5.HashData(scrambled)));
        Assert.Equal(all, ByteProtect.DecryptBytes(scrambled));
        // Equal bytes give equal results wherever they stand.
        Assert.Single(ByteProtect.EncryptBytes(new byte[8]).Distinct());
    }

    [Fact]
    public void Mixed_arithmetic_takes_the_wider_kind_and_never_fails()
    {
        SecureInt i = 10;
        SecureLong l = 16_777_217;
        SecureFloat f = 1.5f;
        SecureDouble d = 2.5;
        // Each pair is a result and what it should be. A float can't hold 16,777,217 (2^24 + 1),
        // so adding 0f gives 16,777,216. Whole numbers divided by zero give 0, and the remainder
        // is then the dividend, 7. MinValue / -1 is too large for a long and wraps to MinValue.
        // Division cuts towards zero: -7 / 2 is -3, remainder -1.
        object[][] cases =
        [
            [i + 1L, new SecureLong(11)], [i - d, new SecureDouble(7.5)], [10 - d, new SecureDouble(7.5)], [2 * i, new SecureInt(20)],
            [l + 0f, new SecureFloat(16_777_216f)], [f + 1.0, new SecureDouble(2.5)], [i * f, new SecureFloat(15)], [l % i, new SecureLong(7)],
            [SecureLong.MinValue / -1, SecureLong.MinValue], [SecureLong.MinValue % -1, new SecureLong(0)], [SecureLong.MaxValue + 1, SecureLong.MinValue],
            [new SecureLong(7) / 0, new SecureLong(0)], [new SecureLong(7) % 0, new SecureLong(7)], [7 / new SecureInt(0), new SecureInt(0)],
            [new SecureLong(-7) / 2, new SecureLong(-3)], [new SecureLong(-7) % 2, new SecureLong(-1)], [f / 0, new SecureFloat(float.PositiveInfinity)],
        ];
        foreach (var pair in cases)
        {
            // Comes before the comparison because the kind of the result matters as much as its
            // value: i + 1L must be a SecureLong.
            Assert.IsType(pair[1].GetType(), pair[0]);
            Assert.Equal(0, ((IComparable)pair[0]).CompareTo(pair[1]));
        }
    }

    [Fact]
    public void Masked_and_plain_values_compare()
    {
        SecureLong five = 5;
        Assert.True(five == new SecureLong(5) && five == 5 && 5L == five && five == new SecureInt(5) && five != 6 && 1 > new SecureLong(0) && five <= 5.0);
        // The long is turned into a float for this comparison and rounds to 16,777,216.
        Assert.True(new SecureLong(16_777_217) == 16_777_216f);
        Assert.True(five.Equals(5L));
        // Unlike ==, Equals converts nothing: it accepts a plain long, but neither an int nor a
        // boxed SecureLong.
        Assert.False(five.Equals(5) || five.Equals((object)five));

        SecureDouble none = double.NaN;
#pragma warning disable CS1718
        // The operators treat NaN as unequal to itself, as plain doubles do, while CompareTo gives
        // 0, which sorting relies on.
        Assert.True(none != none && !(none == none) && !(none < none) && none.CompareTo(none) == 0);
#pragma warning restore CS1718

        five++;
        SecureDouble half = 0.5;
        half--;
        Assert.Equal((6L, -0.5), (five.Value, half.Value));

        SecureBool yes = true;
        Assert.True(yes == true && !yes == false && yes != new SecureBool());

        SecureEnum<Kind> kind = Kind.Second;
        Assert.True(kind == Kind.Second && kind != SecureEnum<Kind>.Default && new SecureEnum<Kind>() == Kind.First && kind.Equals(Kind.Second));
        // Kind is stored as an int, Small as a byte, and the wrapper refuses the latter.
        Assert.Throws<InvalidCastException>(() => new SecureEnum<Small>(Small.One));
    }

    [Fact]
    public void Unset_values_read_as_zero_and_texts_as_none()
    {
        // Array elements come into being without a constructor call, so a struct with nothing set
        // must already read as zero.
        var numbers = new SecureLong[1];
        Assert.Equal((0L, 0, 0f, 0.0, false), (numbers[0].Value, new SecureInt().Value, new SecureFloat().Value, new SecureDouble().Value, new SecureBool().Value));

        SecureString none = default, name = "Bé Na đánh bài";
        // An unset text is null and differs from the empty one, but joining two of them gives "",
        // as with plain strings.
        Assert.True(none == new SecureString(null) && none != SecureString.Empty && none + none == "" && none == null);
        Assert.Equal("Bé Na đánh bài", name.Value);
        Assert.Equal("a-4True1.5", (new SecureString("a") + new SecureInt(-4) + new SecureBool(true) + 1.5f).Value);
        Assert.Throws<NullReferenceException>(() => none.Length);
    }

    [Fact]
    public void Checksums_have_the_servers_form()
    {
        var checksum = new Checksum();
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", checksum.HashMd5String("abc"));
        // With nothing to hash the result is null, and a missing file doesn't throw.
        Assert.Null(checksum.HashMd5String(""));
        Assert.Null(checksum.HashMd5Data([]));
        Assert.Null(checksum.HashMd5File("/no/such/file"));

        var key = "Jefe"u8.ToArray();
        var data = Encoding.ASCII.GetBytes("what do ya want for nothing?");
        var signature = Convert.FromHexString("effcdf6ae5eb2fa2d27416d5f184df9c259a7c79");
        Assert.Equal(signature, checksum.HmacSha1(key, data));
        Assert.True(checksum.VerifyHmacSha1(key, data, signature));
        // The first 10 bytes are right, but a shortened signature must not pass.
        Assert.False(checksum.VerifyHmacSha1(key, data, signature[..10]));
        Assert.False(checksum.VerifyHmacSha1([], data, []));
    }
}
